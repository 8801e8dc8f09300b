// The battle being fought: what a formation asks of the server, the record it answered with, and what all
// battle screens share about it.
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

// --- chosen by the screens before a battle
inline int& g_pvp_enemy_id = place<int, struct PvpEnemyId>();
extern int g_pvp_revenge_time_ago;    // of the war report's entry that is avenged
extern FriendDetail g_battle_friend;  // the helper; id 0: none
extern int g_ancient_attack_tower;    // of the camp war: 0 to 2; 3: none yet

// --- the current record, and look-ups into it by the beaten card
extern BattleProgress g_battle_info;
extern std::map<std::uint32_t, DeadDrop> g_battle_dead_drops;
extern std::map<std::uint32_t, KillRecord> g_kill_record_array;
extern std::map<std::uint32_t, MultiKill> g_multi_kill_array;
extern std::set<std::uint32_t> g_my_card_has_dead;

// --- formations by slot; 0 for an empty one
using FormationIds = std::array<std::uint32_t, 9>;
extern FormationIds g_in_battle_my_battle_array;  // of a replay
extern FormationIds g_in_battle_enemy_battle_array;

// --- how battles are played
extern int g_battle_speedup_ratio;  // 1 to 3
extern bool g_battle_auto_forward;  // the next wave starts by itself
extern int g_battle_mode;           // between waves: 0 revives the fallen, 1 only refills the living

// Sends a team to its places in the next battle, with copies of its cards.
void formUp(const OneTeam& team);

// --- requests. The screen is covered until it hears the answer. When that got lost, `unseen` says what the
// player hears of a battle that was fought all the same.
Ref<WaitProgress> BeginBattle(Node& screen, std::uint32_t battleId, std::uint32_t wave, Outcome unseen,
                              std::function<void()> refresh = {});
StartBattle stageBattle(std::uint32_t battleId, std::uint32_t wave);  // what it sends
Ref<WaitProgress> BeginPVPBattle(Node& screen, Outcome unseen);
Ref<WaitProgress> BeginPVPRevenge(Node& screen, Outcome unseen);
Ref<WaitProgress> BeginFriendBattle(Node& screen, Outcome unseen);
Ref<WaitProgress> BeginNoFriendBattle(Node& screen, Outcome unseen);
Ref<WaitProgress> BeginLBSPVPBattle(Node& screen, Outcome unseen);
Ref<WaitProgress> BeginLBSPVEBattle(Node& screen, Outcome unseen);
Ref<WaitProgress> BeginAncientRuinsBattle(Node& screen,
                                          std::function<void()> refresh);  // null: no tower is chosen

// --- answers
// Takes a record over and answers its error code: anything but 0 is not to be played.
std::uint32_t EndBattle(const BattleProgress& record);
void EndPVPBattle(const BattleProgress& record);  // also friends' and the camp war's
void EndLBSBattle(const BattleProgress& record);

void ResetBattle();
// The player's formation without the cards that died in the last battle.
FormationIds Get_Real_Battle_Array();
// Cards that the player no longer owns leave the team, and what they wore with them.
void CheckAncientBattleTeam(OneTeam& team);

// Part of the fixed interface, though nothing here calls it: `Get_Real_Battle_Array`.
