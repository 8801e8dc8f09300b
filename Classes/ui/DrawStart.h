// The way into a draw, the same from every page: whoever can't pay it is told so and led to gems, whoever has
// no room for what it brings may make some, and then it begins.
//     startDraw(*this, DRAW_GEM, true);
#pragma once

#include "Classes/core/SceneId.h"
#include "Classes/core/names.h"
#include "Classes/core/state/DrawState.h"
#include "engine/node.h"

// One draw, or ten at once.
void startDraw(Node& page, LotterType draw, bool ten);
// In its own currency; 0 for a free one.
int priceOfDraw(LotterType draw, bool ten);
// False when he can't pay it or has no room for it; then he is told, and may do something about it.
bool canDraw(Node& page, LotterType draw, bool ten);

// Where the draw is paid for.
SCENE_ID pageOfDraw(LotterType draw);
// Leaves a draw's screen, for home when the wanted one isn't open to the player.
void leaveDraw(SCENE_ID to);
// The same at the end of an animation: not before the player has closed what lies over the page.
void leaveDrawUncovered(Node& page, SCENE_ID to);
