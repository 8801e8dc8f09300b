// What the server has told may be out of date: after each login within the game, and with a new day. What a
// day renews is asked for by itself (`LoginData.cpp` lists it), and every page hears the answers.
#pragma once

#include <functional>

#include "engine/node.h"

// For a page with questions of its own, to be called once: while the page is on the stage, `ask` runs
// whenever the connection is new or the day may be. That is each quarter of an hour, which also serves what
// opens by the hour.
void hearRenewal(engine::Node& page, std::function<void()> ask);

// The connection is new.
void tellRenewal();
// To be called every second while the connection stands. Each player has a moment of his own, within two
// minutes after the day may have changed.
void lookForNewDay();
// He looks at the game, and mustn't take yesterday's page for today's.
void showToday();
