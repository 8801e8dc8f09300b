// What the latest battle has changed. The player's state has the new values as soon as the answer arrives;
// the pages after the battle need the old values too, to show the change.
#pragma once

#include <algorithm>
#include <map>
#include <vector>

#include "Classes/core/PlayerState.h"
#include "Classes/core/state/State.h"
#include "Classes/net/records/BattleRecord.h"

struct BattleGains {
    enum Kind { item, fragment, card, equipment };
    struct Thing {
        Kind kind = item;
        int id = 0;  // config id
        int count = 0;
        int stars = 0;
    };
    MyPlayerInfo before;
    std::map<int, int> heldBefore;  // old counts of the items that the battle brought
    int exp = 0, gold = 0, score = 0;
    std::vector<Thing> things;
    bool wasMastered = false;    // the stage had three stars before the battle
    bool hasManySwords = false;  // the battle brought arena swords, and the player has more than four
    bool leadsToArena = false;   // the arena opens after the page that offers to befriend the helper
};
inline BattleGains& battleGains() {
    return state<BattleGains>();
}

// True unless the enemy has won.
inline bool isWon(const BattleProgress& record) {
    return record.result.winner_id != record.enemy_user_id;
}

// The stars to show, at most three.
inline int starsOf(const BattleResult& result) {
    return std::min<int>(result.battle_star, 3);
}

// Adds a battle's result to the player's state. A battle of several waves has a result for each wave, with
// all that the battle has brought so far. `begins`: the result is that of the first wave.
void takeBattle(const BattleResult& result, bool begins = true);
// Adds the result of a battle between players, with the arena's score.
void takeDuel(const BattleResult& result);
