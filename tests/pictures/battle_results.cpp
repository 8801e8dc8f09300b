// The screens after a battle: result, rewards, a new level; and the box at the end of a camp war.
#include "Classes/battle/Battle.h"
#include "Classes/battle/BattleRoad.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/screens/battle/WinTheAncientBattle.h"
#include "engine/director.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_battle.h"
#include "tests/support/sample_player.h"

namespace {

// The battle's outcome goes to the player first and is then copied into the state that the result
// screens read. Callers must therefore finish their changes to the battle before the call.
void prepare(const BattleProgress& battle, bool isReplayable = false) {
    becomeSamplePlayer();
    g_selected_battle_id = kTwoWaves;
    EndBattle(battle);
    takeBattle(battle.result);
    battleState().result = battle;
    battleState().isResultReplayable = isReplayable;
}

// Rewards of every kind, and more than the page has room for.
void prepareRich() {
    BattleProgress battle = sampleBattle();
    BattleResult& result = battle.result;
    result.battle_star = 3;
    result.item_update.items = {{.itemId = 125, .count = 4},
                                {.itemId = 126, .count = 120},
                                {.itemId = 153048, .count = 42},
                                {.itemId = 121033, .count = 3}};
    // Nine cards, 901 to 909, whose stars go round from 1 to 3: 901 has 2, 902 has 3 and 903 has
    // 1.
    for (std::uint32_t id = 901; id < 910; ++id)
        result.new_cards.push_back({.id = id, .configId = 141047, .life = 1000, .star = id % 3 + 1});
    for (std::uint32_t id = 1; id < 5; ++id)
        result.new_equips.push_back({.id = id, .configId = 11});
    prepare(battle);
}

// Empties items, cards and equipment, so the reward page has none of them to show.
void preparePoor() {
    BattleProgress battle = sampleBattle();
    battle.result.item_update = {};
    battle.result.new_cards.clear();
    battle.result.new_equips.clear();
    prepare(battle);
}

// Opens the result over the battle field, as in the game.
void leaveField(bool won, bool isReplayable = false) {
    prepare(sampleBattle(won), isReplayable);
    // Takes the team that prepare has set up, and must be done before the battle scene opens.
    setBattleFormation(*g_team_manager.getTeamByType(TEAM_PVE));
    JumpScene(SCENE_PVE_BATTLE);
    // The running scene is now the battle, and the result opens over it after 3 seconds. The waits
    // of 5 and 4 seconds in the table leave 2 and 1 for the result itself.
    director().runningScene()->after(3, [] { showOverField(SCENE_BATTLE_WIN); });
}

// Adds the box to the scene that is running, so the home screen must already be open.
void campWarOver(bool won) {
    auto box = create<WinTheAncientBattle>();
    box->setDisplayInfo(won);
    director().runningScene()->addChild(box, 20);
}

// leaveField opens its scene itself, hence SCENE_NONE. level_fills and level_up share one
// preparation: 0.4 seconds catches the movement, 5 seconds shows a later moment.
const Pictures kResults{
    "result",
    {{"won", SCENE_NONE, [] { leaveField(true); }, 5},
     {"lost", SCENE_NONE, [] { leaveField(false); }, 4},
     {"lost_again", SCENE_NONE, [] { leaveField(false, true); }, 4},
     {"level_fills", SCENE_LEVEL_UP, [] { prepare(sampleBattle()); }, 0.4f},
     {"level_up", SCENE_LEVEL_UP, [] { prepare(sampleBattle()); }, 5},
     {"reward", SCENE_REWARD, [] { prepare(sampleBattle()); }},
     {"reward_rich", SCENE_REWARD, prepareRich},
     {"reward_nothing", SCENE_REWARD, preparePoor},
     {"camp_war_won", SCENE_HOME, [] { becomeSamplePlayer(); }, 1, [] { campWarOver(true); }},
     {"camp_war_lost", SCENE_HOME, [] { becomeSamplePlayer(); }, 1, [] { campWarOver(false); }}}};

}  // namespace
