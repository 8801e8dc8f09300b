// Breaking a card up into fragments, from whatever list it stands in.
#pragma once

#include <cstdint>
#include <functional>

#include "Classes/core/names.h"
#include "engine/node.h"
#include "share/include/CardRecords.h"

// The key of the text that tells why a card can't be broken up; empty when it can.
std::string whyNotDecomposed(const CardData& card);
// Names what would be gone and what it brings; valuable cards bring a warning. After a refusal or a lost
// answer `refresh` draws the list from what is true by then.
void askToDecompose(Node& screen, std::uint32_t cardId, std::function<void()> refresh);
