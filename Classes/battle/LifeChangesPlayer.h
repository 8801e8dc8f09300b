// Puts life changes on the cards of the field. Each player shows its whole list at once and answers how many
// seconds whoever called it should let pass. Cards that are not on the field are left out.
#pragma once

#include <vector>

#include "Classes/battle/BattleLayer.h"

// At the start of a round: shown as recovery; nobody drops anything.
struct LifeChangesPlayer {
    static float Play(const std::vector<LifeChange>& changes, BattleLayer& layer);
};

// By hits and buffs: shown as damage; who dies throws his drops, and his killer is shown.
struct ChangeLifeHelper {
    // What a later hit has told of a card's life stays, whenever this one lands.
    static float playChangeLifeArray(const std::vector<LifeChange>& changes, BattleLayer& layer,
                                     unsigned hit = 0);
    static void changeLife(HeroCard& card, const LifeChange& change, BattleLayer& layer, unsigned hit);
    // Gives a card the status of a change, with everything that a death brings.
    static void changeStatus(HeroCard& card, const LifeChange& change, BattleLayer& layer);
};
