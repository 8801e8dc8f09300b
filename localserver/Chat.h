// Chat messages of made-up players, and the price of a message to the whole world.
#pragma once

#include "localserver/World.h"

inline constexpr std::int32_t kHorn = 127;  // the item that pays for messages beyond the day's free ones

// Sends one message of a random made-up player: to everybody, or privately to a real player.
void talk(World& world);
