// How often a stage can be fought in a day, and which one a player is in.
#pragma once

#include <map>

#include "Classes/net/records/PveMessages.h"
#include "engine/base/clock.h"
#include "localserver/World.h"
#include "share/include/BattleConfig.h"
#include "share/include/VIPConfig.h"

inline bool isTowerFloor(const S_BattleConfig& battle) {
    return battle.battle_type == 3;
}

// He has fought there as often today as his VIP level allows. A tower's floor is climbed once.
inline bool isUsedUp(const Player& player, const S_BattleConfig& battle) {
    const auto done = player.finishedBattles.find(battle.id);
    if (done == player.finishedBattles.end())
        return false;
    const int more = VIPConfig::GetInstance()->GetExtraBattles(player.info.vipExp, battle.battle_type);
    return isTowerFloor(battle) ||
           (battle.challengeLimit > 0 && done->second.battleCount >= battle.challengeLimit + more);
}

// A tower's floor costs no power: who loses there gets nothing, or he would lose all day.
inline bool isForNothing(const S_BattleConfig& battle, bool won) {
    return battle.need_power == 0 && !won;
}

// What a helper adds to another player's heroes, and the friend points for the fight.
struct Help {
    std::uint32_t playerId = 0;  // the helper's; 0: nobody helps
    std::uint32_t bonusKind = 0, bonusValue = 0;
    int points = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.playerId, record.bonusKind, record.bonusValue, record.points);
    }
};
// Looks the helper up by the leader's card. Gives nothing in the tower, and nothing for the card of a player
// who is no friend and wasn't on the list.
Help helpIn(const S_BattleConfig& battle, World& world, Player& me, std::uint32_t cardId);
// Adds a new friend to the player's list of helpers, as the client does.
void offerHelp(Player& me, const Player& helper);

// The wave that a player has fought last. Who lost the answer with his connection asks for it again.
struct LastWave {
    std::uint32_t battleId = 0, wave = 0;
    BattleProgress record;
    std::vector<std::uint32_t> formation;
    std::int64_t foughtAt = 0;
    bool leadsOn = false;     // it was won, and another one follows
    std::uint32_t begun = 0;  // stages so far, each paid with power
    long long gold = 0;       // that the stage's waves have dropped
    // In them, by killer.
    std::map<std::uint32_t, std::int32_t> kills;
    static constexpr const char* kName = "last wave";
    static bool fields(auto& io, auto& record) {
        return io(record.battleId, record.wave, record.record, record.formation, record.foughtAt,
                  record.leadsOn, record.begun, record.gold, record.kills);
    }

    // A first wave that is asked for again may be a new fight, which costs power again. It isn't while the
    // same heroes have just won it and would be in the next one by now.
    bool isToldAgain(const StartBattle& request) const {
        constexpr int kSoon = 180;  // seconds
        return request.battleId == battleId && request.wave == wave &&
               (wave > 0 ||
                (leadsOn && request.formation == formation && engine::wallSeconds() - foughtAt < kSoon));
    }
};
