// The current battle: the requests that start one, the record that answers them, and the globals that all
// battle screens share.
#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <map>
#include <set>

#include "Classes/core/BattleGains.h"
#include "Classes/ui/WaitProgress.h"

struct FriendDetail;
struct OneTeam;
struct StartBattle;

// --- set by the screens before a battle
inline int& g_pvp_enemy_id = place<int, struct PvpEnemyId>();
extern int g_pvp_revenge_time_ago;    // the `time` in the report of the attack to be avenged
extern FriendDetail g_battle_friend;  // the helper; none if his leader card's id is 0
extern int g_ancient_attack_tower;    // the tower attacked in the camp war: 0 to 2; 3: none chosen

// --- the current record, its drops and kills by the dead card's id, and the player's dead cards
extern BattleProgress g_battle_info;
extern std::map<std::uint32_t, DeadDrop> g_battle_dead_drops;
extern std::map<std::uint32_t, KillRecord> g_kill_record_array;
extern std::map<std::uint32_t, MultiKill> g_multi_kill_array;
extern std::set<std::uint32_t> g_my_card_has_dead;

// --- card ids by slot; 0: the slot is empty
using FormationIds = std::array<std::uint32_t, 9>;
extern FormationIds g_in_battle_my_battle_array;
extern FormationIds g_in_battle_enemy_battle_array;

// --- how battles are played
extern int g_battle_speedup_ratio;  // 1 to 3 times the normal speed
extern bool g_battle_auto_forward;  // the next wave starts by itself
extern int g_battle_mode;           // between waves: 0 heals and revives the player's cards, 1 only heals

// Puts a team's cards into the next battle's formation, and copies the cards' data for the battle.
void setBattleFormation(const OneTeam& team);

// --- requests. The screen is covered until the answer comes. `ifAnswerLost`: what the player is told if the
// answer was lost but the battle was fought. `refresh`: redraws the page after a refusal or lost answer.
Ref<WaitProgress> BeginBattle(Node& screen, std::uint32_t battleId, std::uint32_t wave, Outcome ifAnswerLost,
                              std::function<void()> refresh = {});
StartBattle stageBattle(std::uint32_t battleId, std::uint32_t wave);  // the request of `BeginBattle`
Ref<WaitProgress> BeginPVPBattle(Node& screen, Outcome ifAnswerLost);
Ref<WaitProgress> BeginPVPRevenge(Node& screen, Outcome ifAnswerLost);
Ref<WaitProgress> BeginFriendBattle(Node& screen, Outcome ifAnswerLost);
Ref<WaitProgress> BeginNoFriendBattle(Node& screen, Outcome ifAnswerLost);
Ref<WaitProgress> BeginLBSPVPBattle(Node& screen, Outcome ifAnswerLost);
Ref<WaitProgress> BeginLBSPVEBattle(Node& screen, Outcome ifAnswerLost);
// Returns null if no tower is chosen.
Ref<WaitProgress> BeginAncientRuinsBattle(Node& screen, std::function<void()> refresh);

// Makes `record` the current one and returns its error code. Only a record with code 0 can be played.
std::uint32_t EndBattle(const BattleProgress& record);
void EndPVPBattle(const BattleProgress& record);  // against players, also in the camp war
void EndLBSBattle(const BattleProgress& record);

void ResetBattle();
// The player's formation without the cards in `g_my_card_has_dead`.
FormationIds Get_Real_Battle_Array();
// Removes cards that the player no longer owns from the team, with their equipment.
void CheckAncientBattleTeam(OneTeam& team);

// Part of the fixed interface, though the game doesn't use them: `Get_Real_Battle_Array`,
// `g_in_battle_my_battle_array`.
