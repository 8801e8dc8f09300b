// Starts battles, and sets which screens follow.
#include "Classes/battle/BattleRoad.h"

#include "Classes/battle/Battle.h"
#include "Classes/battle/BattleRewards.h"
#include "Classes/core/state/BattleState.h"

namespace {

// Links the screens around a battle through callbacks in the shared `BattleState`. The start
// functions replace that state as a whole, so nothing of the previous battle remains, and only
// then jump to the battle's scene. When playback or a screen ends, the stored callback chooses
// what follows.
void showResult() {
    battleState().result = g_battle_info;
    showOverField(SCENE_BATTLE_WIN);
}

// A defeat goes straight to `lost`. A victory opens the level screen if the experience gained
// reaches a higher level, otherwise the rewards.
void leaveResult(const std::function<void()>& lost) {
    const BattleProgress& record = battleState().result;
    if (!isWon(record))
        return lost();
    JumpScene(bringsNewLevel(record) ? SCENE_LEVEL_UP : SCENE_REWARD);
}

}  // namespace

void startStageBattle(StageBattleOptions options) {
    BattleState state;
    state.isAutoEnabled = options.hasAuto;
    state.isSkipEnabled = options.hasSkip;
    state.isResultReplayable = options.isReplayable;
    state.pveFinished = showResult;
    state.resultFinished = [lost = std::move(options.lost)] { leaveResult(lost); };
    // The order is new level, rewards, `won`, or new level, `won` without the rewards. `won` may
    // be copied here, so it is moved only afterwards.
    if (options.showsRewardsAfterLevelUp)
        state.levelUpFinished = [] { JumpScene(SCENE_REWARD); };
    else
        state.levelUpFinished = options.won;
    state.rewardFinished = std::move(options.won);
    battleState() = std::move(state);
    JumpScene(SCENE_PVE_BATTLE);
}

void startPlayerBattle(bool isCampWar) {
    battleState() = {.isCampWar = isCampWar};
    JumpScene(SCENE_PVP_BATTLE);
}

void startSiteBattle() {
    battleState() = {.pveFinished = [] { showOverField(SCENE_PVP_BATTLE_OVER); },
                     .isAutoEnabled = true,
                     .isSkipEnabled = true};
    JumpScene(SCENE_PVE_BATTLE);
}

void playRecord(const BattleProgress& record, std::function<void()> finished) {
    battleState() = {.replayWaves = {record},
                     .isReplaySkippable = true,
                     .isReplaySpeedup = true,
                     .replayFinished = std::move(finished)};
    JumpScene(SCENE_REPLAY);
}

void startReplay(const BattleProgress& record, std::function<void()> left) {
    // The new state is built apart, so `record` may even refer to the result inside the state that
    // is replaced.
    BattleState state;
    state.result = record;
    state.isResultReplayable = true;
    state.resultFinished = std::move(left);
    battleState() = std::move(state);
    replayResult();
}

// Changes only the replay's fields: the result and its `resultFinished` stay, so the reopened
// screen leads on as before.
void replayResult() {
    BattleState& state = battleState();
    state.replayBattleId = static_cast<int>(state.result.battle_id);
    state.replayWaves = {state.result};
    state.isReplaySkippable = state.isReplaySpeedup = true;
    state.replayFinished = [] { showOverField(SCENE_BATTLE_WIN); };
    JumpScene(SCENE_REPLAY);
}

void showOverField(SCENE_ID screen) {
    GameSceneManager& scenes = *GameSceneManager::SharedGameSceneManager();
    Layer* const field = scenes.GetCurrentSceneLayer();
    scenes.RunSceneWithSceneID(screen, field);
    if (scenes.GetCurrentSceneLayer() == field)  // the screen couldn't be opened
        leaveField();
}

void leaveField() {
    GameSceneManager::SharedGameSceneManager()->goBack();
}
