// Payments with real money. The server reports the arrival of a payment unasked. That message may get lost
// while the platform's payment window is open, so the client also looks for the payment after each login.
#pragma once

void beginPayment();  // when the platform's window opens
void endPayment();    // when the server reports that the payment has arrived
// After a login, once the player's state is known: shows that a payment has arrived, or that it is late.
void lookForPayment();
// If a payment has arrived and its success hasn't been shown yet, shows it and returns true.
bool showArrivedPayment();

// Records VIP points gained without paying, so that they don't count as the arrival of a payment.
void gainUnpaidPoints(int points);

// Whether a payment is still to arrive. If so, the player is warned before he pays again.
bool isPaymentOpen();
bool hasPaid();  // whether the last payment has arrived
void forgetPayment();
