// What the whole world hears of its players: rare draws, evolved heroes, floors of the tower.
#pragma once

#include "localserver/World.h"

// To everybody who is logged in. Greater things are shown first.
void announce(World& world, const OneBroadcast& news);
// Something that one of the made-up players may have done, as rare as what real ones are told for.
OneBroadcast anyNews(const World& world);
void announceAnything(World& world);
