// Starts a battle's playback and sets which screens follow: result, new level, rewards, and the page that the
// player came from.
//
// `playRecord` and all `start...` functions reset `BattleState`. `start...Battle` plays `g_battle_info`.
#pragma once

#include <functional>

#include "Classes/core/GameSceneManager.h"
#include "Classes/net/records/BattleRecord.h"

// What differs between battles against the computer: stages, the tower, the world boss.
struct StageBattleOptions {
    bool hasAuto = true, hasSkip = true;  // buttons on the field
    bool isReplayable = false;            // after a defeat, a replay is offered
    bool showsRewardsAfterLevelUp = true;
    std::function<void()> won = [] { JumpScene(SCENE_HOME); };  // called after a victory's last screen
    std::function<void()> lost = won;                           // called after a defeat's result screen
};
void startStageBattle(StageBattleOptions options);

// Starts a battle against a player: arena, revenge, friendly battle, player nearby, or camp war.
void startPlayerBattle(bool isCampWar = false);
// Starts a battle at a site, a stage found nearby. Its result screen is that of battles against players.
void startSiteBattle();

// Plays a battle of the league, then calls `finished`.
void playRecord(const BattleProgress& record, std::function<void()> finished);
// Plays an earlier battle, then opens its result screen. `left` is called when that screen closes.
void startReplay(const BattleProgress& record, std::function<void()> left);
void replayResult();  // plays the battle of the result screen again, then reopens that screen

// Opens a result screen over a picture of the battle field.
void showOverField(SCENE_ID screen);
void leaveField();  // goes back to the page before the battle
