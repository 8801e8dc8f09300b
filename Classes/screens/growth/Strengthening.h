// Rules of feeding cards to a hero: which cards may be fed, what experience they bring, and the price.
#pragma once

#include <set>

#include "Classes/core/CardLists.h"
#include "Classes/ui/ExperienceSteps.h"
#include "share/include/CardRecords.h"

struct S_CardConfig;

using Fodder = std::set<std::uint32_t>;

// Cards that may be fed to this card, experience cards first. Team members and cards for selling may not.
IdList fodderFor(std::uint32_t cardId);
// Chooses up to five of the weakest monsters to feed, until the hero can reach his highest level.
Fodder worstFodderFor(std::uint32_t cardId);

// The experience that feeding a card brings.
int experienceIn(const CardData& card);
int experienceIn(const Fodder& cards);
int priceOfFeeding(const CardData& card, std::size_t count);
int experienceMissing(const CardData& card);  // up to its highest level
// How a card's experience becomes levels.
ExperienceScale experienceScale(const S_CardConfig& config, int star);
