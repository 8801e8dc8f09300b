// Takes orders whose terms may change while the player looks at them: each purchase makes the next one dearer,
// also one on another device; a hero for sale may have grown there; midnight resets prices.
#pragma once

#include <functional>

#include "engine/node.h"

// Calls `pay` if the terms are still those that the player was shown. If the day may have changed since the
// page was drawn, the new terms are awaited first. If the terms have changed, `offer` is called instead.
void payAsShown(engine::Node& page, int shown, std::function<int()> terms, std::function<void()> pay,
                std::function<void()> offer);

// Shows a toast that says that the page has changed with the new day.
void showNewDayMessage();
