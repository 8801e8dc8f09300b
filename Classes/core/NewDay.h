// Requests the values that change with the server's day (listed in `LoginData.cpp`) when a new day may have
// begun, so that open pages stay current. Pages can add requests, which are also sent after each reconnect.
#pragma once

#include <functional>

#include "engine/node.h"

// `ask` sends the page's own requests. It runs while the page is on the stage, after each reconnect and every
// quarter of an hour: the server's time zone is unknown, so its midnight may fall on any quarter. Things that
// open at a certain hour can be requested here, too. To be called once for each page.
void hearRenewal(engine::Node& page, std::function<void()> ask);

// Runs the `ask` functions of all pages on the stage: after each login, and when the day may have changed.
void renewPages();
// To be called every second while connected. When the day may have changed, requests the new values within
// about two minutes, at a moment that depends on the player, to spare the server.
void lookForNewDay();
// Requests the new values at once if the day may have changed. Called when the player taps or opens a page,
// so that he doesn't act on yesterday's counts and prices.
void showToday();
// Called before an order. Requests the new values even just before midnight: the server's clock may be ahead.
void makeSureOfToday();
// Whether requests for the new day's values are still unanswered; also true while the connection is lost.
bool awaitsToday();
