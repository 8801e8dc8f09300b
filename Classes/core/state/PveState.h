// What the player has done on the map, and where the map and its lists of stages open.
#pragma once

#include <array>
#include <map>
#include <set>
#include <vector>

#include "Classes/core/SceneId.h"
#include "Classes/core/state/State.h"
#include "Classes/net/records/PveMessages.h"

struct FieldConfig;

enum MapType { kOrdinaryMaps, kActivityMaps };
enum e_BattleType { kNormalStages, kEliteStages, kActivityStages };

// How far the player is with the stages of one kind in a field. Of none at all he has won every one.
struct FieldProgress {
    bool isWon = true, isMastered = true;  // mastered: with three stars in each
};

struct PveState {
    // --- where one is
    int mapType = kOrdinaryMaps;
    std::array<unsigned, 2> mapPages{};      // on which the map of each type opens
    int selectMapId = 0, selectFieldId = 0;  // last chosen on the map
    int battleType = kNormalStages;          // that the list of stages shows
    int plotDialogueId = 0;                  // the battle with a story before and after it

    // --- what has been done
    std::set<int> finishedBattles;
    std::map<int, int> stars, battleCounts, resetCounts;  // by battle
    std::vector<FieldsRewardData> rewardedFields;

    void setFinishBattles(const MyFinishBattles& reply);
    // Nothing changes when the map has no such field.
    void selectField(int mapId, int fieldId);

    int getBattleStar(int battleId) const;
    bool isMastered(int battleId) const;  // won with all three stars
    // Every battle before it is finished. One that the table lacks stays closed.
    bool ifBattleCanOpen(int battleId) const;
    // At least one of its battles is open.
    bool ifFieldCanOpen(const FieldConfig& field) const;
    FieldProgress progressIn(const FieldConfig& field, int type) const;
    bool hasRewardOf(const FieldsRewardData& field) const;
};
inline PveState& pveState() {
    return state<PveState>();
}
