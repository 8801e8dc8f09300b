// How the next battle is played and what follows it. The screen that opens a battle sets this first.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Classes/core/state/State.h"
#include "Classes/net/records/BattleRecord.h"

inline int& g_selected_battle_id = state<int, struct SelectedBattleId>();

struct BattleState {
    // --- against the computer
    std::function<void()> pveFinished;
    bool isAutoEnabled = false, isSpeedupEnabled = false, isSkipEnabled = false;
    // --- against players; without a function the result screen follows
    std::function<void()> pvpFinished;
    bool isCampWar = false;  // its result offers the next attack
    // --- a replay of one to three waves; battle 0 is one between players
    int replayBattleId = 0;
    std::vector<BattleProgress> replayWaves;
    bool isReplaySkippable = false, isReplaySpeedup = false;
    std::function<void()> replayFinished;
    // --- the result screen
    BattleProgress result;
    std::function<void()> resultFinished;
    bool isResultReplayable = false;
    bool isLosed = false;  // the stage list gives advice then
    // --- level-up and reward screen
    std::function<void()> levelUpFinished, rewardFinished;
};
inline BattleState& battleState() {
    return state<BattleState>();
}
