// What the latest battle has changed. It is booked as soon as the server tells it; the pages that follow the
// field lead the player from what he had to what he has.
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
        int id = 0;  // of the kind of thing
        int count = 0;
        int stars = 0;
    };
    MyPlayerInfo before;            // as he went into it
    std::map<int, int> heldBefore;  // of the items that it has brought
    int exp = 0, gold = 0, score = 0;
    std::vector<Thing> things;
    bool hasManySwords = false;  // enough for the arena
    bool leadsToArena = false;   // once he has met who helped
};
inline BattleGains& battleGains() {
    return state<BattleGains>();
}

// A beaten enemy is never the winner, whoever the player is.
inline bool isWon(const BattleProgress& record) {
    return record.result.winner_id != record.enemy_user_id;
}

// Stars that the game can show.
inline int starsOf(const BattleResult& result) {
    return std::min<int>(result.battle_star, 3);
}

// Takes a result over into the player's state. A battle of several waves tells one for each; the last one
// tells all that it has brought.
void takeBattle(const BattleResult& result, bool begins = true);
// Of a battle between players: the arena's score too.
void takeDuel(const BattleResult& result);
