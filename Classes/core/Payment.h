// Real money under way. The server tells its end unasked, which may get lost while the platform's window is
// open: what the player owns after the next login tells it too. He hears of it once.
#pragma once

void beginPayment();  // the platform's window opens
void endPayment();    // the server has told its end
// After a login, when the player's state is here.
void lookForPayment();
// Whether one has come of which he hadn't heard: he hears it now.
bool tellPayment();

// VIP points that he gets for something else.
void gainUnpaidPoints(int points);

// Whether nothing has come of the last one yet. He may pay again, if he knows that.
bool isPaymentOpen();
bool hasPaid();  // and it has come
void forgetPayment();
