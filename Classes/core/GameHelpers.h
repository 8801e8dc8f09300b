// What several screens share around formations, friends, bags, tasks, settings and the logout.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Classes/core/SceneId.h"
#include "Classes/core/TeamManager.h"

struct LifeChange;
struct MyBattleTeam;

// --- formation: three by three positions, of which five have members
int getTeamPosFiveToNineByIdx(int member);    // -1 outside 0 to 4
int getTeamPosNineToFiveByIdx(int position);  // -1 where no member stands
bool isUnusedPos(unsigned position);
// The cards at the members' positions; empty when the order does not have nine entries.
std::vector<std::uint32_t> getMemberPosChangeMap(const std::vector<std::uint32_t>& order);
// Which team a formation shows that was reached from a scene.
e_TeamType getShouldShowTeamType(SCENE_ID from);
void setTeamMember(const MyBattleTeam& team);                        // as the server tells it
void saveFormation(const std::vector<std::uint32_t>& order);         // and sends it
void saveAncientFormation(const std::vector<std::uint32_t>& order);  // of the camp war; sends nothing

// --- friends
bool whetherHasGivePower(std::uint32_t friendId);
bool whetherHasAcceptPower(std::uint32_t friendId);
// The attribute that grows when a friend helps; empty for an unknown kind.
std::string helperBonusName(std::uint32_t kind);

// How often a bag was extended, 0 to 4 (0 the card bag, 1 the equipment bag).
int getBagAndEquipmentBagsTimes(int kind);
std::string ParseErrorCodeOfEvo(unsigned code);
// How many finished tasks a list shows.
bool isTaskHasCompleteWithEnterance(int& count, int entrance);
// The order in which life changes are played.
bool compareLifeChange(const LifeChange& a, const LifeChange& b);

// --- settings of the options screen
int GetCustomDisplayQuality();  // 1 to 3
bool GetShouldScreenIdle();
bool GetShouldScreenRotate();
void SetShouldScreenIdle(bool idle);
void SetShouldScreenRotate(bool rotate);

void Logout();

// Part of the fixed interface, though nothing here calls them: `whetherHasGivePower`,
// `whetherHasAcceptPower`, `GetShouldScreenRotate`, `SetShouldScreenIdle`, `SetShouldScreenRotate`.
