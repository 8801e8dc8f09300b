// Helpers that several screens share: formation, friends, bags, tasks, settings, logout.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Classes/core/SceneId.h"
#include "Classes/core/TeamManager.h"

struct LifeChange;
struct MyBattleTeam;

// --- formation: a grid of 9 positions, 5 of which hold members
int getTeamPosFiveToNineByIdx(int member);    // -1 outside 0 to 4
int getTeamPosNineToFiveByIdx(int position);  // -1 for a position without a member
bool isUnusedPos(unsigned position);
// The cards at the members' positions; empty unless `order` has nine entries.
std::vector<std::uint32_t> getMemberPosChangeMap(const std::vector<std::uint32_t>& order);
// Which team the formation page shows when it is opened from this scene.
e_TeamType getShouldShowTeamType(SCENE_ID from);
void setTeamMember(const MyBattleTeam& team);                        // takes over the server's team
void saveFormation(const std::vector<std::uint32_t>& order);         // stores the order and sends it
void saveAncientFormation(const std::vector<std::uint32_t>& order);  // the camp war's order; isn't sent

// --- friends
bool whetherHasGivePower(std::uint32_t friendId);
bool whetherHasAcceptPower(std::uint32_t friendId);
// The name of the attribute that a friend's help raises; empty for an unknown kind.
std::string helperBonusName(std::uint32_t kind);

// Returns how often a bag was extended: 0 to 4 times. `kind`: 0 the card bag, 1 the equipment bag.
int getBagAndEquipmentBagsTimes(int kind);
std::string ParseErrorCodeOfEvo(unsigned code);
// Counts the finished tasks of the list with this id (`entrance`). Returns whether there are any.
bool isTaskHasCompleteWithEnterance(int& count, int entrance);
// Compares life changes by card id. The life changes that buffs cause are played in this order.
bool compareLifeChange(const LifeChange& a, const LifeChange& b);

// --- settings of the options screen
int GetCustomDisplayQuality();  // 1: all effects of battles, 2: fewer effects, 3: the fewest
bool GetShouldScreenIdle();
bool GetShouldScreenRotate();
void SetShouldScreenIdle(bool idle);
void SetShouldScreenRotate(bool rotate);

void openMap(int type);  // opens the map's page with maps of this `MapType`
void Logout();

// Part of the fixed interface, though the game doesn't call them: `whetherHasGivePower`,
// `whetherHasAcceptPower`, `GetShouldScreenRotate`, `SetShouldScreenIdle`, `SetShouldScreenRotate`.
