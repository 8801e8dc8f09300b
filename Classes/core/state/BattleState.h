// How the next battle is played and what follows it. The screen that opens a battle sets this first.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Classes/core/state/State.h"
#include "Classes/net/records/BattleRecord.h"

// What the reward screen shows: worked out once for each battle.
struct RewardSummary {
    enum Kind { item, fragment, card, equipment };
    struct Slot {
        Kind kind = item;
        int id = 0;  // of the kind of thing
        int count = 0;
        int stars = 0;
    };
    bool isBooked = false;
    int exp = 0, goldBase = 0, goldBonus = 0;
    int scoreBefore = 0, scoreChange = 0;  // in the arena
    std::vector<Slot> slots;
    bool hasManySwords = false;
};

inline int& g_selected_battle_id = state<int, struct SelectedBattleId>();
inline int& g_cur_level_boss_configId = state<int, struct CurLevelBoss>();  // of the card; 0: none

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
    RewardSummary rewards;
};
inline BattleState& battleState() {
    return state<BattleState>();
}
