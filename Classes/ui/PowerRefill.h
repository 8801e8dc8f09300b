// Sells power for gems, a few times a day.
#pragma once

#include <functional>
#include <string>

#include "Classes/core/names.h"
#include "engine/node.h"

// Says that the player has too little power, and offers more. `refresh` is called if the purchase was
// refused, or its answer lost.
void offerPower(Node& screen, std::function<void()> refresh);
// Offers more power when the player asks for it, even if he has some left.
void refillPower(Node& screen, std::function<void()> refresh);
std::string fittingPowerText(int points);  // says how many of these points there is room for
// Calls `take`. If there is room for only a part of the points, asks the player first.
void confirmLostPower(Node& screen, int points, const std::string& question,
                      const std::function<void()>& take);
int priceOfPower();    // in gems
bool isPowerUsedUp();  // no more power can be bought today
void showPowerLimit();
