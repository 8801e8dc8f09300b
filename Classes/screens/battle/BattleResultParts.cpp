// Parts that the screens after a battle share.
#include "Classes/screens/battle/BattleResultParts.h"

#include <algorithm>

#include "Classes/core/state/BattleState.h"
#include "Classes/ui/SuperCard.h"
#include "share/include/BattleConfigClient.h"
#include "share/include/LocaleConfig.h"
#include "share/include/PlayerLevelConfig.h"

// Fills in pieces of the after-battle screens from the selected stage's config and the player
// level tables. The two stage functions look the stage up through g_selected_battle_id at each
// call and leave the screen as it is when nothing is found, while the bar depends only on the
// experience passed in.
void writeBattleName(const Ref<TextLabel>& name, const Ref<TextLabel>& kind) {
    const BattleConfigStruct* const battle =
        BattleConfigClient::GetInstance()->FindBattle(g_selected_battle_id);
    if (!battle)
        return;
    constexpr const char* kKinds[] = {"Normal", "Elite", "Activity"};
    const int type = battle->battle_type;
    write(name, battle->name);
    // A type outside 0 to 2 must not index kKinds: 2 gives "Activity", 3 gives a single space.
    write(kind, type >= 0 && type < 3 ? LocalizedText(kKinds[type]) : " ");
}

void showExperience(LevelProgressBar& bar, int experience) {
    const PlayerLevelConfig& levels = *PlayerLevelConfig::GetInstance();
    const int level = levels.GetPlayerLevel(experience);
    if (levels.isHighest(level))
        return bar.setProgress(0, 1, 1);
    // Negative amounts become 0 before the cast, since -1 as unsigned would be a huge number.
    bar.setProgress(0, static_cast<unsigned>(std::max(0, levels.GetLevelMaxExp(level))),
                    static_cast<unsigned>(std::max(0, levels.GetLevelCurExp(experience))));
}

void showStageBoss(Node& screen, const Ref<Sprite>& marker) {
    const BattleConfigStruct* const battle =
        BattleConfigClient::GetInstance()->FindBattle(g_selected_battle_id);
    if (!battle || battle->bosses.empty())
        return;
    const BattleBoss& last = battle->bosses.back();
    const auto boss = SuperCard::CreateCard(last.id, last.star);
    boss->setPosition(marker->position());
    boss->setScale(0.7f);
    screen.addChild(boss);
}
