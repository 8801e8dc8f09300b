// Payments with real money. The server reports a payment's end unasked. That message may get lost while the
// platform's window is open, so each login checks the payment too. Success is shown once.
#pragma once

void beginPayment();  // when the platform's window opens
void endPayment();    // when the server reports the end
// After a login, once the player's state is known: shows that a payment has arrived, or that it is late.
void lookForPayment();
// If a payment has arrived and its success hasn't been shown yet, shows it and returns true.
bool showArrivedPayment();

// Adds VIP points from another source, which don't mean that a payment has arrived.
void gainUnpaidPoints(int points);

// Whether the last payment hasn't arrived yet. The player is told about it before he can pay again.
bool isPaymentOpen();
bool hasPaid();  // whether the last payment has arrived
void forgetPayment();
