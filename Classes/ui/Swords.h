// Attacks in the arena cost swords; and who was attacked is safe for a while. What the arena's pages and the
// formation show and ask about both.
#pragma once

#include <functional>

#include "Classes/core/names.h"
#include "Classes/net/records/PvpMessages.h"
#include "engine/label.h"

// No sword is left: the map has some, and gems buy all of them (`buySwords`).
void tellSwordsShort(std::function<void()> buy);
void buySwords(Node& screen, std::function<void()> refresh = {});

// Both are hidden while the player can be attacked. To be called every second.
void showShield(Node* sign, Label* time);
