// Begins draws, and leaves a draw's screen, in the same way for each page. If the player can't pay for a draw
// or has no room for what it brings, a message says so.
//     startDraw(*this, DRAW_GEM, true);
#pragma once

#include "Classes/core/SceneId.h"
#include "Classes/core/names.h"
#include "Classes/core/state/DrawState.h"
#include "engine/node.h"

// Begins one draw, or ten at once.
void startDraw(Node& page, LotterType draw, bool ten);
// The price, in the draw's own currency; 0 for a free draw.
int priceOfDraw(LotterType draw, bool ten);
// False if the bag is full. A box has then told the player.
bool hasRoom(Node& page, LotterType draw);
// False if the player can't pay, lacks room, or has no free draw now. A box or toast has then told him.
bool canDraw(Node& page, LotterType draw, bool ten);

// The page that offers this draw.
SCENE_ID pageOfDraw(LotterType draw);
// Leaves a draw's screen for `to`, or for the home page if `to` isn't open to the player.
void leaveDraw(SCENE_ID to);
// Calls `leaveDraw` as soon as the player has closed everything that covers the page.
void leaveDrawUncovered(Node& page, SCENE_ID to);
