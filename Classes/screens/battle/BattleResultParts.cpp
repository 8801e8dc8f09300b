// Pieces of the screens after a battle.
#include "Classes/screens/battle/BattleResultParts.h"

#include <algorithm>

#include "Classes/core/PlayerState.h"
#include "Classes/ui/SuperCard.h"
#include "share/include/BattleConfigClient.h"
#include "share/include/LocaleConfig.h"

int starsOf(const BattleResult& result) {
    return std::min<int>(result.battle_star, 3);
}

std::string starBonusText(int stars) {
    constexpr const char* kBonus[] = {"0", "100%", "150%", "200%"};
    return kBonus[std::clamp(stars, 0, 3)];
}

GoldSplit splitGold(int gain, int stars) {
    const float factor = (static_cast<float>(stars) - 1) * 0.5f + 1;
    const int base = static_cast<int>(static_cast<float>(gain) / factor);
    return {base, gain - base};
}

void writeBattleName(const Ref<TextLabel>& name, const Ref<TextLabel>& kind) {
    const BattleConfigStruct* const battle =
        BattleConfigClient::GetInstance()->FindBattle(g_selected_battle_id);
    if (!battle)
        return;
    constexpr const char* kKinds[] = {"Normal", "Elite", "Activity"};
    const int type = battle->battle_type;
    write(name, battle->name);
    write(kind, type >= 0 && type < 3 ? LocalizedText(kKinds[type]) : " ");
}

void showStageBoss(Node& screen, const Ref<Sprite>& marker) {
    const BattleConfigStruct* const battle =
        BattleConfigClient::GetInstance()->FindBattle(g_selected_battle_id);
    if (!marker || g_cur_level_boss_configId == 0)
        return;
    const int stars = battle && !battle->bosses.empty() ? battle->bosses.front().star : 0;
    const auto boss = SuperCard::CreateCard(g_cur_level_boss_configId, stars);
    boss->setPosition(marker->position());
    boss->setScale(0.7f);
    screen.addChild(boss);
}
