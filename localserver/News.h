// Broadcasts to all players, such as those about rare draws, evolved heroes and floors of the tower.
#pragma once

#include "localserver/World.h"

// Sends a broadcast to all players who are logged in. The client shows higher priorities first.
void announce(World& world, const OneBroadcast& news);
// Returns a broadcast about a made-up player, on an event as rare as those broadcast about real players.
OneBroadcast anyNews(const World& world);
void announceAnything(World& world);
