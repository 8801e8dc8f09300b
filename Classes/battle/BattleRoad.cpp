// From the field to where the player came from.
#include "Classes/battle/BattleRoad.h"

#include "Classes/battle/Battle.h"
#include "Classes/battle/BattleRewards.h"
#include "Classes/core/CountDown.h"
#include "Classes/core/state/BattleState.h"
#include "share/include/PlayerLevelConfig.h"

namespace {

void showResult() {
    battleState().result = g_battle_info;
    showOverField(SCENE_BATTLE_WIN);
}

void leaveResult(const std::function<void()>& lost) {
    const BattleProgress& record = battleState().result;
    const PlayerBasicAttributesUpdate& now = record.result.attr_update;
    if (!isWon(record)) {
        takeGains(record.result);  // whoever has fallen has left something all the same
        return lost();
    }
    const PlayerLevelConfig& levels = *PlayerLevelConfig::GetInstance();
    if (levels.GetPlayerLevel(now.exp) <= levels.GetPlayerLevel(g_my_player_info.exp))
        return JumpScene(SCENE_REWARD);
    CountDown::GetInstance()->up_server_time(now.powerTimeBase, now.serverTime, now.power);
    JumpScene(SCENE_LEVEL_UP);
}

}  // namespace

void startStageBattle(StageRoad road) {
    BattleState state;
    state.isAutoEnabled = road.hasAuto;
    state.isSpeedupEnabled = road.hasSpeedup;
    state.isSkipEnabled = road.hasSkip;
    state.isResultReplayable = road.isReplayable;
    state.pveFinished = showResult;
    state.resultFinished = [lost = std::move(road.lost)] { leaveResult(lost); };
    if (road.showsRewardsAfterLevelUp)
        state.levelUpFinished = [] { JumpScene(SCENE_REWARD); };
    else
        state.levelUpFinished = [won = road.won] {
            bookBattleRewards();
            won();
        };
    state.rewardFinished = std::move(road.won);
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
                     .isSpeedupEnabled = true,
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
    BattleState state;
    state.result = record;
    state.isResultReplayable = true;
    state.resultFinished = std::move(left);
    battleState() = std::move(state);
    replayResult();
}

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
    if (scenes.GetCurrentSceneLayer() == field)  // refused
        leaveField();
}

void leaveField() {
    GameSceneManager& scenes = *GameSceneManager::SharedGameSceneManager();
    if (scenes.getLastSceneId() == SCENE_NONE)
        JumpScene(SCENE_HOME);
    else
        scenes.BackToLastScene();
}
