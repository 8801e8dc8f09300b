// Battles while they run: in a stage, against another player, and as a replay.
#include "Classes/battle/Battle.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/PveState.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_battle.h"
#include "tests/support/sample_player.h"

namespace {

// One recorded battle serves as the battle just fought and as the sole wave of the replay, so the
// live pictures and the replay start from the same data.
void prepare() {
    becomeSamplePlayer();
    g_selected_battle_id = kTwoWaves;
    g_battle_speedup_ratio = 1;
    BattleState& battle = battleState();
    battle.isAutoEnabled = battle.isSkipEnabled = true;
    pveState().selectFieldId = 1;
    const BattleProgress record = sampleBattle();
    EndBattle(record);
    // Reads the team that the sample player brought, so it can't come before becomeSamplePlayer.
    setBattleFormation(*g_team_manager.getTeamByType(TEAM_PVE));
    battle.replayBattleId = 0;
    battle.replayWaves = {record};
    battle.isReplaySkippable = battle.isReplaySpeedup = true;
}

// Plays at three times the speed, so that the first wave is over soon.
void prepareFast() {
    prepare();
    // Must follow prepare, which sets the speed back to 1.
    g_battle_speedup_ratio = 3;
}

void prepareDamaged() {
    prepare();
    // One wave with nothing but default values, in place of the recorded one.
    battleState().replayWaves = {{}};
}

// The first six entries show the same battle at growing times, so a change in the length of an
// early step shifts the later pictures too.
const Pictures kBattle{"battle",
                       {{"march", SCENE_PVE_BATTLE, prepare, 1.2f},
                        {"begins", SCENE_PVE_BATTLE, prepare, 4.5f},
                        {"fight_a", SCENE_PVE_BATTLE, prepare, 7},
                        {"fight_b", SCENE_PVE_BATTLE, prepare, 9},
                        {"fight_c", SCENE_PVE_BATTLE, prepare, 12},
                        {"fight_d", SCENE_PVE_BATTLE, prepare, 16},
                        {"between_waves", SCENE_PVE_BATTLE, prepareFast, 60},
                        {"players", SCENE_PVP_BATTLE, prepare, 4},
                        {"replay", SCENE_REPLAY, prepare, 8},
                        {"damaged", SCENE_REPLAY, prepareDamaged}}};

}  // namespace
