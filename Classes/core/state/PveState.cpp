// The player's progress on the map, as received from the server.
#include "Classes/core/state/PveState.h"

#include <algorithm>

#include "share/include/BattleConfigClient.h"

// Keeps the progress by battle id in a set and three maps, and answers from them what is open, won
// or mastered. `setFinishBattles` replaces all four together, so a battle absent from the reply
// loses its record. The checks for opening combine `finishedBattles` with the configured battles,
// while `progressIn` also needs the stars.
void PveState::setFinishBattles(const MyFinishBattles& reply) {
    finishedBattles.clear();
    stars.clear();
    battleCounts.clear();
    resetCounts.clear();
    for (const BattleData& battle : reply.battles) {  // if a battle is listed twice, its first record counts
        finishedBattles.insert(battle.battleId);
        stars.emplace(battle.battleId, battle.stars);
        battleCounts.emplace(battle.battleId, battle.battleCount);
        resetCounts.emplace(battle.battleId, battle.resetCount);
    }
}

void PveState::selectField(int mapId, int fieldId) {
    if (!BattleConfigClient::GetInstance()->findField(mapId, fieldId))
        return;
    selectMapId = mapId;
    selectFieldId = fieldId;
}

int PveState::getBattleStar(int battleId) const {
    const auto best = stars.find(battleId);
    return best == stars.end() ? 0 : best->second;
}

bool PveState::isMastered(int battleId) const {
    constexpr int kAllStars = 3;
    return getBattleStar(battleId) >= kAllStars;
}

bool PveState::ifBattleCanOpen(int battleId) const {
    const BattleConfigStruct* const battle = BattleConfigClient::GetInstance()->FindBattle(battleId);
    // A battle without predecessors can open at once, as `all_of` is true for an empty list.
    return battle && std::ranges::all_of(battle->previousBattles,
                                         [this](int before) { return finishedBattles.contains(before); });
}

bool PveState::ifFieldCanOpen(const FieldConfig& field) const {
    return std::ranges::any_of(field.battles,
                               [this](const auto& battle) { return ifBattleCanOpen(battle.first); });
}

FieldProgress PveState::progressIn(const FieldConfig& field, int type) const {
    FieldProgress progress;
    for (const auto& [id, battle] : field.battles) {
        if (battle.battle_type != type)
            continue;
        progress.isWon = progress.isWon && finishedBattles.contains(id);
        progress.isMastered = progress.isMastered && isMastered(id);
    }
    // Stars and finished ids are separate records, so three stars alone don't suffice: one stage
    // missing from `finishedBattles` leaves the field unmastered.
    progress.isMastered = progress.isMastered && progress.isWon;
    return progress;
}

bool PveState::hasRewardOf(const FieldsRewardData& field) const {
    // Map, field and battle type together identify a reward, so the normal and elite stages of one
    // field count separately.
    return std::ranges::any_of(rewardedFields, [&field](const FieldsRewardData& taken) {
        return taken.mapId == field.mapId && taken.fieldId == field.fieldId &&
               taken.battleType == field.battleType;
    });
}
