// What the screens after a battle share: numbers, texts, and the kinds of the things gained.
#include "Classes/battle/BattleRewards.h"

#include <algorithm>

#include "engine/base/text_format.h"
#include "share/include/Numbers.h"
#include "share/include/PlayerLevelConfig.h"

// The server sorts the kills: the highest count of the attacker's cards comes last. If none of these cards
// has killed, the last kill is an enemy's.
int mostKills(const BattleProgress& record) {
    return record.kill_record.empty() ? 0 : record.kill_record.back().killer_record;
}

bool bringsNewLevel(const BattleProgress& record) {
    const PlayerLevelConfig& levels = *PlayerLevelConfig::GetInstance();
    return levels.GetPlayerLevel(record.result.attr_update.exp) >
           levels.GetPlayerLevel(battleGains().before.exp);
}

std::string starBonusText(int stars) {
    constexpr const char* kBonus[] = {"0", "100%", "150%", "200%"};
    return kBonus[std::clamp(stars, 0, 3)];
}

Thing kindOf(const BattleGains::Thing& gain) {
    return gain.kind == BattleGains::card        ? Thing::card
           : gain.kind == BattleGains::equipment ? Thing::equipment
                                                 : Thing::item;
}

std::string goldText(int gain, int stars) {
    const float factor = (static_cast<float>(stars) - 1) * 0.5f + 1;
    const int base = toInt(static_cast<float>(gain) / factor);
    return engine::formatText("%d  (+%d)", base, gain - base);
}
