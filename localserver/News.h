// Broadcasts to all players about rare draws, evolved heroes and floors of the tower.
#pragma once

#include "localserver/World.h"

// Sends a broadcast to all players who are logged in. The client shows higher priorities first.
void announce(World& world, const OneBroadcast& news);
// Makes up a broadcast about a made-up player. It is as rare an event as those of real players.
OneBroadcast anyNews(const World& world);
void announceAnything(World& world);
