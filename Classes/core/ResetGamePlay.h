// Resets the game for another account.
#pragma once

// Resets everything that belongs to an account: at logout, and before another account's data arrives. The
// chosen server stays.
void ResetGamePlay();
