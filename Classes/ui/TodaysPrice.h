// Checks an order's terms, which may change while the player looks at them: at midnight, or by what he does
// on another device, such as buying the same thing or strengthening a hero that he is selling here.
#pragma once

#include <functional>

#include "engine/node.h"

// Calls `pay` if `terms()` still equals `shown`, the terms that the player has seen, else `offer`. If the day
// may have changed since the page was drawn, waits for the new terms first.
void payAsShown(engine::Node& page, int shown, std::function<int()> terms, std::function<void()> pay,
                std::function<void()> offer);

// Shows a toast that says that the page has changed with the new day.
void showNewDayMessage();
