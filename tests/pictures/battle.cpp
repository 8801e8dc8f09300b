// A battle while it is fought, and what follows it.
#include "Classes/battle/Battle.h"
#include "Classes/core/GameSceneManager.h"
#include "Classes/core/state/GameState.h"
#include "Classes/screens/battle/WinTheAncientBattle.h"
#include "engine/director.h"
#include "localserver/battle/Fight.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

constexpr int kStage = 10100102;

std::vector<Combatant> team(std::uint32_t firstId, std::vector<std::uint32_t> kinds, std::uint32_t life) {
    constexpr std::size_t kPlaces[] = {0, 2, 3, 5, 7};
    std::vector<Combatant> slots(9);
    for (std::size_t i = 0; i < kinds.size(); ++i)
        slots[kPlaces[i]].card = {.id = firstId + static_cast<std::uint32_t>(i),
                                  .configId = kinds[i],
                                  .life = life,
                                  .star = 2,
                                  .level = 20};
    return slots;
}

BattleProgress record(bool won) {
    BattleSetup setup;
    setup.playerId = 1001;
    setup.battleId = kStage;
    setup.mine = team(1, {153048, 141047, 152036, 143034, 121014}, won ? 9000 : 900);
    setup.theirs = team(101, {211028, 212029, 211011, 213013, 212012}, won ? 4000 : 9000);
    setup.bosses = {{.card_id = 105, .card_config_id = 212012}};
    BattleProgress result = fight(setup, 7);
    result.left_name = "Emberhand";
    result.right_name = "Night Queen";
    result.result.attr_update = {.level = 29, .exp = 54'900, .gold = 129'950, .gems = 2650, .power = 91, .cardBagSize = 65, .extra = 5};
    if (!won)
        result.result.winner_id = result.enemy_user_id;
    result.result.battle_star = 2;
    result.result.total_point = 4210;
    result.result.finish_battle_id = kStage;
    result.result.item_update.items = {{.itemId = 125, .count = 3}, {.itemId = 126, .count = 1}};
    result.result.new_cards = {CardData{.id = 900, .configId = 121014, .life = 1000, .star = 1}};
    return result;
}

void prepare(bool won = true) {
    becomeSamplePlayer();
    g_selected_battle_id = kStage;
    g_battle_speedup_ratio = 1;
    GameStates& state = gameState();
    state.battle.isAutoEnabled = state.battle.isSpeedupEnabled = state.battle.isSkipEnabled = true;
    state.battle.rewards = {};
    state.pve.selectFieldId = 1;
    const BattleProgress battle = record(won);
    EndBattle(battle);
    g_before_battle_exp = g_my_player_info.exp;
    state.battle.result = battle;
    state.battle.replayBattleId = 0;
    state.battle.replayWaves = {battle};
    state.battle.isReplaySkippable = state.battle.isReplaySpeedup = true;
}

void campWarOver() {
    auto box = create<WinTheAncientBattle>();
    box->setDisplayInfo(true);
    director().runningScene()->addChild(box, 20);
}

const Pictures kBattle{"battle",
                       {{"march", SCENE_PVE_BATTLE, [] { prepare(); }, 1.2f},
                        {"begins", SCENE_PVE_BATTLE, [] { prepare(); }, 4.5f},
                        {"fight_a", SCENE_PVE_BATTLE, [] { prepare(); }, 7},
                        {"fight_b", SCENE_PVE_BATTLE, [] { prepare(); }, 9},
                        {"fight_c", SCENE_PVE_BATTLE, [] { prepare(); }, 12},
                        {"fight_d", SCENE_PVE_BATTLE, [] { prepare(); }, 16},
                        {"arena", SCENE_REPLAY, [] { prepare(); }, 8},
                        {"won", SCENE_BATTLE_WIN, [] { prepare(); }, 2},
                        {"lost", SCENE_BATTLE_WIN,
                         [] {
                             prepare(false);
                             gameState().battle.isResultReplayable = true;
                         }},
                        {"level_up", SCENE_LEVEL_UP, [] { prepare(); }, 3},
                        {"reward", SCENE_REWARD, [] { prepare(); }},
                        {"camp_war_over", SCENE_HOME, [] { becomeSamplePlayer(); }, 1, campWarOver}}};

}  // namespace
