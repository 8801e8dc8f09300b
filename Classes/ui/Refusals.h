// Why the server refuses something, in one list: a request, or the reply that says no to it, and the number
// in it tell the words and the way on: gems, power, room in a bag, or another page. Every reply has numbers
// of its own, and message 47 has the same for all requests. Whoever is refused hears it when what is true has
// come and his page shows it.
#pragma once

#include "Classes/core/hooks/UiHooks.h"
#include "Classes/ui/BagRoom.h"

void tellRefusal(const Refusal& refusal);
// At once, for what the player's own state says already. `room`: that was asked for in his bags.
void tellWhy(Node& page, const Refusal& refusal, const Room& room = {});

// What the player sees: the page, or the scene where there is none.
Node& pageInSight();
