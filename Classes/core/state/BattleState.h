// How the next battle is played and what follows it; set by the function that starts the battle.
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
    bool isAutoEnabled = false, isSkipEnabled = false;
    // --- against players; without `pvpFinished`, the result screen follows
    std::function<void()> pvpFinished;
    bool isCampWar = false;  // a battle of the camp war: after a victory, a box offers the next attack
    // --- a replay; `replayBattleId` is 0 for a battle between players
    int replayBattleId = 0;
    std::vector<BattleProgress> replayWaves;
    bool isReplaySkippable = false, isReplaySpeedup = false;
    std::function<void()> replayFinished;
    // --- the result screen
    BattleProgress result;
    std::function<void()> resultFinished;
    bool isResultReplayable = false;
    bool isLosed = false;  // the player has lost; the list of stages may give advice
    // --- level-up and reward screen
    std::function<void()> levelUpFinished, rewardFinished;
};
inline BattleState& battleState() {
    return state<BattleState>();
}
