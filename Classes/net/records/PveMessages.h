// Stage battles, their rewards, battle helpers and the tower.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Classes/net/records/SocialRecords.h"

// Covers stage battles, the rewards for their fields, battle helpers and the tower, first the
// requests and then the answers. The records only hold data and list it for `io` in `fields`; the
// one decision made here is `ResponseDeadModeInfo::lack`. Stages are identified by `battleId`,
// field rewards by the three numbers `mapId`, `fieldId` and `battleType` together. Some answers
// repeat the request or its id, so that they can be matched to what was asked.
struct StartBattle : Record<StartBattle> {
    std::uint32_t battleId = 0;
    std::uint32_t wave = 0;
    // The vector starts empty and nothing here enforces the nine entries. Empty slots need their
    // 0, or the cards behind them would move to other slots.
    std::vector<std::uint32_t> formation;  // nine card ids, by slot; 0: an empty slot
    std::uint32_t helperCardId = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.battleId, record.wave, record.formation, record.helperCardId);
    }
};

struct GetMyFinishBattles : Record<GetMyFinishBattles> {
    // A request without contents: its type alone says what is wanted.
    static bool fields(auto& io, auto&) { return io(); }
};

struct GetFieldRewards : Record<GetFieldRewards> {
    std::uint32_t mapId = 0;
    std::uint32_t fieldId = 0;
    std::uint32_t battleType = 0;
    static bool fields(auto& io, auto& record) { return io(record.mapId, record.fieldId, record.battleType); }
};

struct GetHasFieldsReward : Record<GetHasFieldsReward> {
    static bool fields(auto& io, auto&) { return io(); }
};

struct ReqResetBattle : Record<ReqResetBattle> {
    std::uint32_t battleId = 0;
    static bool fields(auto& io, auto& record) { return io(record.battleId); }
};

// A finished stage.
struct BattleData : Record<BattleData> {
    std::int32_t battleId = 0;
    std::int32_t stars = 0;
    std::int32_t battleCount = 0;
    std::int32_t resetCount = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.battleId, record.stars, record.battleCount, record.resetCount);
    }
};

struct MyFinishBattles : Record<MyFinishBattles> {
    std::vector<BattleData> battles;
    static bool fields(auto& io, auto& record) { return io(record.battles); }
};

struct GetFieldRewardsResult : Record<GetFieldRewardsResult> {
    // The whole request is returned, so the answer names its field even when `success` is false.
    GetFieldRewards request;
    bool success = false;
    std::uint32_t gems = 0;
    static bool fields(auto& io, auto& record) { return io(record.request, record.success, record.gems); }
};

// The same three numbers as in `GetFieldRewards`, but signed, so they are converted when a reward
// from this list is requested.
struct FieldsRewardData : Record<FieldsRewardData> {
    std::int32_t mapId = 0;
    std::int32_t fieldId = 0;
    std::int32_t battleType = 0;
    static bool fields(auto& io, auto& record) { return io(record.mapId, record.fieldId, record.battleType); }
};

struct GetHasFieldsRewardResult : Record<GetHasFieldsRewardResult> {
    // The underscore is needed: a data member can't share the name of the static function `fields`
    // in the same class.
    std::vector<FieldsRewardData> fields_;
    static bool fields(auto& io, auto& record) { return io(record.fields_); }
};

struct PushBattleFriend : Record<PushBattleFriend> {
    // Two lists of the same type, told apart only by their place in `fields`; swapping them there
    // would compile and mix friends with strangers.
    std::vector<FriendDetail> friends;
    std::vector<FriendDetail> randomPlayers;
    static bool fields(auto& io, auto& record) { return io(record.friends, record.randomPlayers); }
};

struct ResetBattleResult : Record<ResetBattleResult> {
    bool success = false;
    // Names the stage together with its new counts, so a `BattleData` with the same id can be
    // brought up to date.
    std::uint32_t battleId = 0;
    std::uint32_t battleCount = 0;
    std::uint32_t resetCount = 0;
    std::uint32_t gems = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.success, record.battleId, record.battleCount, record.resetCount, record.gems);
    }
};

// The state of the tower.
struct ResponseDeadModeInfo : Record<ResponseDeadModeInfo> {
    std::int32_t result = 0;  // 1: the tower has been reset
    std::int32_t resetsLeft = 0;
    std::int32_t resetsAllowed = 0;
    std::uint32_t value4 = 0;
    std::uint32_t gems = 0;
    std::int32_t resetPrice = 0;
    std::int32_t autoVipLevel = 0;
    // Declared without a fixed type and not passed to `io`: a lack is worked out on demand and is
    // no part of the message.
    enum Lack { tooFewGems, noneLeft };  // why the tower can't be reset again
    // Ask only once a reset is known to be impossible, since `gems` and `resetPrice` are not
    // compared here. With 2 resets left the answer is `tooFewGems`, because gems are then the only
    // obstacle considered; with 0 or less it is `noneLeft`.
    Lack lack() const { return resetsLeft > 0 ? tooFewGems : noneLeft; }

    static bool fields(auto& io, auto& record) {
        return io(record.result, record.resetsLeft, record.resetsAllowed, record.value4, record.gems,
                  record.resetPrice, record.autoVipLevel);
    }
};

struct TowerLeaderCard : Record<TowerLeaderCard> {
    std::uint32_t battleId = 0;
    std::uint32_t cardConfigId = 0;
    static bool fields(auto& io, auto& record) { return io(record.battleId, record.cardConfigId); }
};

struct AckTowerLeaderCard : Record<AckTowerLeaderCard> {
    // One entry pairs a tower battle with a card's config id; an empty list is valid and names no
    // leaders.
    std::vector<TowerLeaderCard> leaders;
    static bool fields(auto& io, auto& record) { return io(record.leaders); }
};

struct TowerRankPlayer : Record<TowerRankPlayer> {
    std::uint32_t playerId = 0;
    std::string name;
    std::uint32_t level = 0;
    std::uint32_t value4 = 0;
    std::int32_t leadConfigId = 0;
    std::uint32_t value6 = 0;
    std::uint32_t floor = 0;
    std::uint32_t value8 = 0;
    std::uint32_t leadGrade = 0;
    static bool fields(auto& io, auto& record) {
        return io(record.playerId, record.name, record.level, record.value4, record.leadConfigId,
                  record.value6, record.floor, record.value8, record.leadGrade);
    }
};

struct AckTowerRank : Record<AckTowerRank> {
    std::uint32_t rank = 0;
    std::uint32_t bestFloor = 0;
    std::vector<TowerRankPlayer> players;
    static bool fields(auto& io, auto& record) { return io(record.rank, record.bestFloor, record.players); }
};

struct AckSkipBattle : Record<AckSkipBattle> {
    std::int32_t result = 0;
    static bool fields(auto& io, auto& record) { return io(record.result); }
};
