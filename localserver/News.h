// Broadcasts to all players, such as those about rare draws, evolved heroes and floors of the tower.
#pragma once

#include "localserver/World.h"

// Sends a broadcast to all players who are logged in. The client shows higher priorities first.
void announce(World& world, const OneBroadcast& news);
// Returns a broadcast about a made-up player with a rare hero; without text if there is no such player.
OneBroadcast anyNews(const World& world);
void announceAnything(World& world);
