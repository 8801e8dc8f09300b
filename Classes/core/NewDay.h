// Keeps pages current after each login within the game, and when the server's day may have changed. All that
// a day renews is asked for here (`LoginData.cpp` lists it), and every page hears the answers.
#pragma once

#include <functional>

#include "engine/node.h"

// Sets what else a page asks for; to be called once. While the page is on the stage, `ask` runs after each
// reconnect and whenever the day may have changed: every quarter of an hour, which also suits things that
// open at a certain hour.
void hearRenewal(engine::Node& page, std::function<void()> ask);

// Runs the questions of all pages on the stage. Called after each reconnect.
void renewPages();
// To be called every second while connected. When the day may have changed, asks within two minutes, at a
// moment that depends on the player.
void lookForNewDay();
// Asks at once if the day may have changed. Called when the player taps or opens a page, so that he doesn't
// act on yesterday's counts and prices.
void showToday();
// Whether answers about the day are still to come, also while the connection is lost.
bool awaitsToday();
