// The road of a battle: the field, its result, a new level, the rewards, and on to where the player came
// from.
//
// Whoever has a record to play (g_battle_info) takes one of these roads. Each replaces all that is known of
// the battle before, so that nobody inherits what another has set.
#pragma once

#include <functional>

#include "Classes/core/GameSceneManager.h"
#include "Classes/net/records/BattleRecord.h"

// Against the computer: stages, the tower, the world boss.
struct StageRoad {
    bool hasAuto = true, hasSpeedup = true, hasSkip = true;     // buttons on the field
    bool isReplayable = false;                                  // a lost battle may be seen again
    bool showsRewardsAfterLevelUp = true;                       // else nobody sees them
    std::function<void()> won = [] { JumpScene(SCENE_HOME); };  // the last step, after the rewards
    std::function<void()> lost = won;                           // after the result
};
void startStageBattle(StageRoad road);

// Against players: arena, revenge, friends, nearby players. Their result knows the way back.
void startPlayerBattle(bool isCampWar = false);
// A site nearby: a stage's field with the result of the players' battles.
void startSiteBattle();

// A record that others have fought, and then whatever is given.
void playRecord(const BattleProgress& record, std::function<void()> finished);
// A record that has been fought before, and its result once more.
void startReplay(const BattleProgress& record, std::function<void()> left);
void replayResult();  // of the result screen, which then comes back

// Shows what follows the field on a picture of it.
void showOverField(SCENE_ID screen);
void leaveField();  // when nothing follows
