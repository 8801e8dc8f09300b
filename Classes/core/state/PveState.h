// The player's progress on the map, and what the map and its lists of stages show.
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

// The player's progress in a field's stages of one kind. Both members are true if there are no such stages.
struct FieldProgress {
    bool isWon = true, isMastered = true;  // mastered: each stage has three stars
};

struct PveState {
    // --- what is shown
    int mapType = kOrdinaryMaps;
    std::array<int, 2> mapPages{};           // by `MapType`: the page that the map shows
    int selectMapId = 0, selectFieldId = 0;  // last chosen on the map
    int battleType = kNormalStages;          // the kind of stages that the list shows
    int plotDialogueId = 0;                  // the new stage whose dialogues are to be shown; 0: none

    // --- progress
    std::set<int> finishedBattles;
    std::map<int, int> stars, battleCounts, resetCounts;  // by battle id
    std::vector<FieldsRewardData> rewardedFields;

    void setFinishBattles(const MyFinishBattles& reply);
    // Does nothing if the map has no such field.
    void selectField(int mapId, int fieldId);

    int getBattleStar(int battleId) const;
    bool isMastered(int battleId) const;  // won with all three stars
    // Whether all battles that must come first are finished. False if the table has no such battle.
    bool ifBattleCanOpen(int battleId) const;
    // Whether at least one of the field's battles can be opened.
    bool ifFieldCanOpen(const FieldConfig& field) const;
    FieldProgress progressIn(const FieldConfig& field, int type) const;
    bool hasRewardOf(const FieldsRewardData& field) const;
};
inline PveState& pveState() {
    return state<PveState>();
}
