// How often a player may fight a stage in a day, what helpers add, and the state of his running battle.
#pragma once

#include <map>

#include "Classes/net/records/PveMessages.h"
#include "localserver/World.h"
#include "localserver/WorldClock.h"
#include "share/include/BattleConfig.h"
#include "share/include/VIPConfig.h"

inline bool isTowerFloor(const S_BattleConfig& battle) {
    return battle.battle_type == 3;
}

// Whether the player has no tries left today; VIP levels add tries. A won tower floor has none until a reset.
inline bool isUsedUp(const Player& player, const S_BattleConfig& battle) {
    const auto done = player.finishedBattles.find(battle.id);
    if (done == player.finishedBattles.end())
        return false;
    const int more = VIPConfig::GetInstance()->GetExtraBattles(player.info.vipExp, battle.battle_type);
    return isTowerFloor(battle) ||
           (battle.challengeLimit > 0 && done->second.battleCount >= battle.challengeLimit + more);
}

// Whether a battle brings no drops. That is so for lost battles that cost no power, such as the tower's: the
// player could repeat them without end.
inline bool bringsNothing(const S_BattleConfig& battle, bool won) {
    return battle.need_power == 0 && !won;
}

// What a helper adds to the player's heroes, and the friend points that the player gets for taking him along.
struct Help {
    std::uint32_t bonusKind = 0, bonusValue = 0;
    int points = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.bonusKind, record.bonusValue, record.points);
    }
};
// Finds a helper by the card that leads his team. Returns no help in the tower, and none from a player who
// wasn't on the list of helpers.
Help helpIn(const S_BattleConfig& battle, Player& me, std::uint32_t cardId);
// Adds a new friend to the player's list of helpers, as the client does.
void offerHelp(Player& me, const Player& helper);

// The player's last wave. It is kept so that a client that has lost the answer can ask for it again.
struct LastWave {
    std::uint32_t battleId = 0, wave = 0;
    BattleProgress record;
    std::vector<std::uint32_t> formation;
    std::int64_t foughtAt = 0;
    bool hasNextWave = false;  // won, and the stage has another wave
    std::uint32_t begun = 0;   // how many stages the player has ever begun
    long long gold = 0;        // dropped in this stage so far
    // The kills in this stage so far, by the killer's card id.
    std::map<std::uint32_t, std::int32_t> kills;
    static constexpr const char* kName = "last wave";
    static bool fields(auto& io, auto& record) {
        return io(record.battleId, record.wave, record.record, record.formation, record.foughtAt,
                  record.hasNextWave, record.begun, record.gold, record.kills);
    }

    // Whether the request repeats the last one, whose answer was lost. A request for the first wave may also
    // begin a new fight; it is a repetition only if the same heroes have just won and a second wave follows.
    bool isRepeated(const StartBattle& request) const {
        constexpr int kSoon = 180;  // seconds
        return request.battleId == battleId && request.wave == wave &&
               (wave > 0 ||
                (hasNextWave && request.formation == formation && worldSeconds() - foughtAt < kSoon));
    }
};
