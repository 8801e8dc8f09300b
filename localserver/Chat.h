// What the players of this world say to each other when nobody asks them.
#pragma once

#include "localserver/World.h"

inline constexpr std::int32_t kHorn = 127;  // carries a voice through the whole world

// One of them says something to everybody, shows something off, or writes to a player who is known to him.
void talk(World& world);
