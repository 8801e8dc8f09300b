// Pieces of the screens after a battle.
#include "Classes/screens/battle/BattleResultParts.h"

#include "Classes/core/state/BattleState.h"
#include "Classes/ui/SuperCard.h"
#include "share/include/BattleConfigClient.h"
#include "share/include/LocaleConfig.h"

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
    if (!marker || !battle || battle->bosses.empty())
        return;
    const BattleBoss& last = battle->bosses.back();  // who waits at the stage's end
    const auto boss = SuperCard::CreateCard(last.id, last.star);
    boss->setPosition(marker->position());
    boss->setScale(0.7f);
    screen.addChild(boss);
}
