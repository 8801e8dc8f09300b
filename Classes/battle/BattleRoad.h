// Starts a battle's playback and sets which screens follow: result, new level, rewards, and the page that the
// player came from.
//
// Each of these plays a record (mostly `g_battle_info`) and resets what the battle before has set.
#pragma once

#include <functional>

#include "Classes/core/GameSceneManager.h"
#include "Classes/net/records/BattleRecord.h"

// Against the computer: stages, the tower, the world boss.
struct StageRoad {
    bool hasAuto = true, hasSpeedup = true, hasSkip = true;     // buttons on the field
    bool isReplayable = false;                                  // a lost battle may be seen again
    bool showsRewardsAfterLevelUp = true;                       // false: a new level skips them
    std::function<void()> won = [] { JumpScene(SCENE_HOME); };  // the last step, after the rewards
    std::function<void()> lost = won;                           // after the result
};
void startStageBattle(StageRoad road);

// Against players: arena, revenge, friends, nearby players. Their result knows the way back.
void startPlayerBattle(bool isCampWar = false);
// A site nearby: a stage's field with the result of the players' battles.
void startSiteBattle();

// Plays somebody else's battle, then calls `finished`.
void playRecord(const BattleProgress& record, std::function<void()> finished);
// Shows the result of an earlier battle, which can be played again. `left`: the player closes it.
void startReplay(const BattleProgress& record, std::function<void()> left);
void replayResult();  // of the result screen, which then comes back

// Shows what follows the field on a picture of it.
void showOverField(SCENE_ID screen);
void leaveField();  // when nothing follows
