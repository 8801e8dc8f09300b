// How often a stage can still be fought today, and how often the count of its fights can still be reset.
#pragma once

#include <algorithm>

#include "Classes/core/PlayerState.h"
#include "Classes/core/state/PveState.h"
#include "share/include/BattleConfigClient.h"
#include "share/include/VIPConfig.h"

struct StageChances {
    bool isLimited = false;
    int fights = 0;  // left today; meaningless without a limit
    int resets = 0;  // left today
    int resetsUsed = 0;

    bool isUsedUp() const { return isLimited && fights == 0; }
};

inline StageChances chancesOn(const BattleConfigStruct& stage) {
    const VIPConfig& vip = *VIPConfig::GetInstance();
    const int vipExp = g_my_player_info.vipExp;
    const auto countOf = [&stage](const std::map<int, int>& counts) {
        const auto count = counts.find(stage.id);
        return count == counts.end() ? 0 : std::max(0, count->second);
    };
    const int limit = stage.challengeLimit + vip.GetExtraBattles(vipExp, stage.battle_type);
    const int resets = countOf(pveState().resetCounts);
    return {.isLimited = stage.challengeLimit > 0,
            .fights = std::max(0, limit - countOf(pveState().battleCounts)),
            .resets = std::max(0, vip.GetFieldResetCount(vipExp, stage.battle_type) - resets),
            .resetsUsed = resets};
}
