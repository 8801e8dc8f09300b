// Another player may come: nothing of the one before him is left.
#pragma once

// Gives everything that belongs to an account its first values again: at logout, and before another account's
// data. The chosen server stays.
void ResetGamePlay();
