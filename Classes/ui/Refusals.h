// The list of what the server may refuse (`Refusals.cpp`): for each request or reply and its error code, the
// message that the player sees and the button that helps him (gems, power, bag room, another page). Each
// reply has error codes of its own; message 47 (`errorNo`) has one set for all requests. After a refused
// order, the player sees the text only when his current data has been fetched and the page drawn from it.
#pragma once

#include "Classes/core/hooks/UiHooks.h"
#include "Classes/ui/BagRoom.h"

void showRefusal(const Refusal& refusal);
// Shows the reason at once. Pages call it for what the client itself can check. `room`: the places needed.
void showReason(Node& page, const Refusal& refusal, const Room& room = {});

// The current page, or the scene if there is none.
Node& pageInSight();
