// More power for gems, a few times a day.
#pragma once

#include <functional>
#include <string>

#include "Classes/core/names.h"
#include "engine/node.h"

// The player has too little of it. `refresh` is called when the purchase was refused, or its answer lost.
void offerPower(Node& screen, std::function<void()> refresh);
// The player wants more, though he may have some left.
void refillPower(Node& screen, std::function<void()> refresh);
std::string toldPower(int points);  // how many of them there is room for
// Who has room for some of it only is asked before the rest is lost or paid for.
void takeWhatFits(Node& screen, int points, const std::string& question, const std::function<void()>& take);
int priceOfPower();    // in gems
bool isPowerUsedUp();  // no more of it is for sale today
void tellPowerLimit();
