// The league: players, bracket battles, bets and awards.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Classes/net/records/BattleRecord.h"

// Describes the league's traffic as plain records without logic of their own. Each record names
// its members once, in a static `fields` that hands them to `io` by reference and returns what
// `io` returns. Because `record` is `auto&`, the one list accepts const records as well as ones to
// be filled. A bet goes out as `BetOnLeagureBattle` and its verdict is a `BetResult`; battles,
// bets and rewards are tied together by `battleId`, awards by `awardId`.
struct BetOnLeagureBattle : Record<BetOnLeagureBattle> {
    std::int32_t battleId = 0;
    std::int32_t playerId = 0;
    std::int32_t amount = 0;
    static bool fields(auto& io, auto& record) { return io(record.battleId, record.playerId, record.amount); }
};

struct ReqBetLeagureReward : Record<ReqBetLeagureReward> {
    std::int32_t battleId = 0;
    static bool fields(auto& io, auto& record) { return io(record.battleId); }
};

struct RequestLeagureBattleProgress : Record<RequestLeagureBattleProgress> {
    // Unsigned here but signed in `LeagureBattle`, so an id taken from there is converted on its
    // way into the request.
    std::uint32_t battleId = 0;
    static bool fields(auto& io, auto& record) { return io(record.battleId); }
};

struct ReqLeagureAward : Record<ReqLeagureAward> {
    std::uint32_t awardId = 0;
    static bool fields(auto& io, auto& record) { return io(record.awardId); }
};

struct LeagurePlayer : Record<LeagurePlayer> {
    std::int32_t playerId = 0;
    std::string name;
    std::int32_t level = 0;
    std::int32_t strength = 0;
    std::int32_t score = 0;
    std::int32_t headConfigId = 0;
    std::int32_t headGrade = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.playerId, record.name, record.level, record.strength, record.score,
                  record.headConfigId, record.headGrade);
    }
};

struct LeagureBattle : Record<LeagureBattle> {
    std::int32_t battleId = 0;
    std::int32_t round = 0;
    std::int32_t winnerId = 0;  // 0: undecided
    // Only ids are kept here; a name or level has to be looked up in `LeagureInfo::players`.
    std::int32_t player1Id = 0;
    std::int32_t player2Id = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.battleId, record.round, record.winnerId, record.player1Id, record.player2Id);
    }
};

struct LeagureInfo : Record<LeagureInfo> {
    std::int32_t openTime = 0;
    // Starts at -1 because 0 is already a group round.
    std::int32_t stage = -1;  // -1: no league; 0 to 2: group rounds; 3 to 5: finals; 6: the champion is known
    std::vector<LeagurePlayer> players;
    std::vector<LeagureBattle> battles;
    std::int32_t nextRoundTime = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.openTime, record.stage, record.players, record.battles, record.nextRoundTime);
    }
};

struct BetData : Record<BetData> {
    std::int32_t battleId = 0;
    std::int32_t stake = 0;
    // Starts at -1 because 0 means lost: a zero default would show an open bet as a defeat.
    std::int32_t result = -1;   // 0 lost, 1 won; -1: not decided yet
    std::int32_t playerId = 0;  // the player that the bet is on
    static bool fields(auto& io, auto& record) {
        return io(record.battleId, record.stake, record.result, record.playerId);
    }
};

struct BetResult : Record<BetResult> {
    // The names after `tooFewGems` count on from 3, so `rewardsWait` is 4 and `noSuchStake` is 9,
    // while 1 and 2 have no name. A name inserted in the middle would shift those behind it.
    enum Verdict : std::int32_t {
        placed = 0,
        tooFewGems = 3,
        rewardsWait,
        tooMany,
        tooLate,
        onOneself,
        aboveLevel,
        noSuchStake
    };
    std::int32_t result = placed;
    std::int32_t gems = 0;
    // Has a `result` of its own: the outer one tells whether the bet was accepted, this one how it
    // ended.
    BetData bet;
    static bool fields(auto& io, auto& record) { return io(record.result, record.gems, record.bet); }
};

struct AckBetLeagureList : Record<AckBetLeagureList> {
    std::vector<BetData> bets;
    static bool fields(auto& io, auto& record) { return io(record.bets); }
};

struct AckBetLeagureReward : Record<AckBetLeagureReward> {
    std::int32_t gems = 0;
    std::int32_t battleId = 0;
    static bool fields(auto& io, auto& record) { return io(record.gems, record.battleId); }
};

struct LeagureAward : Record<LeagureAward> {
    std::int32_t season = 0;
    std::int32_t round = 0;  // how many rounds the player has won; 6: champion
    std::int32_t value3 = 0;
    std::int32_t value4 = 0;
    // The id to ask with in `ReqLeagureAward`, where it is unsigned.
    std::int32_t awardId = 0;
    std::vector<std::int32_t> value6;
    std::vector<ItemData> items;
    static bool fields(auto& io, auto& record) {
        return io(record.season, record.round, record.value3, record.value4, record.awardId, record.value6,
                  record.items);
    }
};

struct AckLeagureAwardList : Record<AckLeagureAwardList> {
    std::vector<LeagureAward> awards;
    static bool fields(auto& io, auto& record) { return io(record.awards); }
};

struct AckLeagureBattleProgress : Record<AckLeagureBattleProgress> {
    BattleProgress progress;
    static bool fields(auto& io, auto& record) { return io(record.progress); }
};

struct AckLeagureAward : Record<AckLeagureAward> {
    std::int32_t gold = 0;
    std::int32_t gems = 0;
    std::vector<ItemData> items;
    std::vector<EquipData> equips;
    static bool fields(auto& io, auto& record) {
        return io(record.gold, record.gems, record.items, record.equips);
    }
};
