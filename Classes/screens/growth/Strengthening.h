// What it takes and brings to feed cards to a hero.
#pragma once

#include <set>

#include "Classes/core/CardLists.h"
#include "Classes/ui/ExperienceSteps.h"
#include "share/include/CardRecords.h"

struct S_CardConfig;

using Fodder = std::set<std::uint32_t>;

// All that may be fed to the card: neither itself nor a member of any team. Experience cards come first.
IdList fodderFor(std::uint32_t cardId);
// The weakest monsters among them, which nobody will miss, and no more than lead to the top level.
Fodder worstFodderFor(std::uint32_t cardId);
// Without what has gone or has joined a team meanwhile.
Fodder stillFodderFor(std::uint32_t cardId, const Fodder& chosen);

// Of one that is eaten.
int experienceIn(const CardData& card);
int experienceIn(const Fodder& cards);
int priceOfFeeding(const CardData& card, std::size_t count);
int experienceMissing(const CardData& card);  // to its top level
// How a card's experience becomes levels.
ExperienceScale experienceScale(const S_CardConfig& config, int star);
