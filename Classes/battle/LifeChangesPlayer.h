// Shows changes of life on the field's cards, all changes of a list at once. Functions with a result return
// the seconds that the caller should wait. Cards that aren't on the field are skipped.
#pragma once

#include <vector>

#include "Classes/battle/BattleLayer.h"

// Plays the changes at a round's start: recovery, and damage by buffs such as burning, which never kills.
struct LifeChangesPlayer {
    static float Play(const std::vector<LifeChange>& changes, BattleLayer& layer);
};

// Plays changes by attacks and by buffs that begin or end. A card that dies shows its drops and its killer.
struct ChangeLifeHelper {
    // `hit`: the hit's number in the record. A card ignores the new life if a later hit has already landed.
    static float playChangeLifeArray(const std::vector<LifeChange>& changes, BattleLayer& layer,
                                     unsigned hit = 0);
    static void changeLife(HeroCard& card, const LifeChange& change, BattleLayer& layer, unsigned hit);
    // Sets the card's status; if it dies, shows drops and kills.
    static void changeStatus(HeroCard& card, const LifeChange& change, BattleLayer& layer);
};
