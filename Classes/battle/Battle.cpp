// Requests battles, and stores their records.
#include "Classes/battle/Battle.h"

#include "Classes/battle/BattleRecordText.h"
#include "Classes/core/GameHelpers.h"
#include "Classes/core/GameSceneManager.h"
#include "Classes/core/TeamManager.h"
#include "Classes/core/names.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/CampWarState.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/net/records/PveMessages.h"
#include "Classes/ui/Request.h"
#include "share/include/LocalLog.h"

// Turns what the screens have chosen into battle requests, and files the record that answers them
// where the battle screens read it. The formation and the opponent must be set before a `Begin...`
// call, since the request is filled from the globals at that moment. `EndBattle` and
// `EndPVPBattle` both go through `storeRecord`, which copies the record and rebuilds the lookups
// by dead card; they differ in how they treat the earlier dead. `ResetBattle` puts the shared
// state back to its starting values.
int g_pvp_revenge_time_ago = 0;
FriendDetail g_battle_friend;
// While this is 3, `BeginAncientRuinsBattle` sends nothing; `ResetBattle` sets the same value
// again.
int g_ancient_attack_tower = 3;

BattleProgress g_battle_info;
std::map<std::uint32_t, DeadDrop> g_battle_dead_drops;
std::map<std::uint32_t, KillRecord> g_kill_record_array;
std::map<std::uint32_t, MultiKill> g_multi_kill_array;
std::set<std::uint32_t> g_my_card_has_dead;

FormationIds g_in_battle_my_battle_array{};
FormationIds g_in_battle_enemy_battle_array{};

int g_battle_speedup_ratio = 2;
bool g_battle_auto_forward = false;
int g_battle_mode = 0;

namespace {

// Copies all nine slots, including the zeros of empty ones, so that a card's place in the list is
// still its slot number.
std::vector<std::uint32_t> formation() {
    return {g_my_battle_array.begin(), g_my_battle_array.end()};
}

StartPvpBattle pvpBattle() {
    return {.enemyId = static_cast<std::uint32_t>(g_pvp_enemy_id), .formation = formation()};
}

// An attack in the arena costs a sword; a player without swords may buy new ones. After a lost answer, also
// requests his rank, since that reply has the current price of swords.
Outcome withSwords(Outcome ifAnswerLost) {
    // Replaces any question that the caller has set; the other fields of the outcome stay as they
    // were.
    ifAnswerLost.question = {.command = e_command::getOwnRank};
    return ifAnswerLost;
}

// Shared by the battles against players, whose requests differ in type. The empty last argument
// means that there is no function to redraw the page.
template <class R>
Ref<WaitProgress> requestPlayerBattle(Node& screen, e_command command, const R& battle,
                                      Outcome ifAnswerLost) {
    return requestOnce(screen, command, battle, std::move(ifAnswerLost), {});
}

// Serves both kinds of nearby battle: the target's `kind` travels in the request, so one command
// is enough. `g_select_LBS_player` must be set before.
Ref<WaitProgress> beginNearbyBattle(Node& screen, Outcome ifAnswerLost) {
    const ReqLBSBattle battle{.kind = static_cast<std::uint32_t>(g_select_LBS_player.kind),
                              .targetId = static_cast<std::uint32_t>(g_select_LBS_player.targetId),
                              .formation = formation()};
    return requestOnce(screen, e_command::startNearbyBattle, battle, std::move(ifAnswerLost), {});
}

// Called when the player leaves a page. If the page follows a battle, saves the globals that the page reads,
// and returns the function that restores them: a challenge accepted in the chat overwrites most of them.
std::function<void()> saveBattle() {
    constexpr SCENE_ID kPagesAfterBattle[] = {SCENE_BATTLE_WIN,      SCENE_LEVEL_UP,        SCENE_REWARD,
                                              SCENE_BEFRIEND_HELPER, SCENE_PVP_BATTLE_OVER, SCENE_PVP_WIN};
    const SCENE_ID page = GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID();
    // On other pages the result is a function that does nothing, so the caller can run it without
    // a check.
    if (std::ranges::find(kPagesAfterBattle, page) == std::end(kPagesAfterBattle))
        return [] {};
    // The captures are copies, so a battle fought in the meantime can't change what is put back.
    return [state = battleState(), gains = battleGains(), record = g_battle_info, helper = g_battle_friend] {
        battleState() = state;
        battleGains() = gains;
        g_battle_info = record;
        g_battle_friend = helper;
    };
}
// The variable exists only so that `saveBattle` is registered while the program's globals are
// initialised.
[[maybe_unused]] const bool isRegistered = keepWithPlaces(saveBattle);

// The pointer to a member names the field that holds the dead card's id, so one function serves
// drops, kills and multiple kills. The index is emptied first, so nothing of the previous record
// remains. If two entries name the same card, the later one wins.
template <class T>
void indexByDeadCard(std::map<std::uint32_t, T>& index, const std::vector<T>& list,
                     std::uint32_t T::*deadCard) {
    index.clear();
    for (const T& entry : list)
        index.insert_or_assign(entry.*deadCard, entry);
}

void storeRecord(const BattleProgress& record) {
    // The caller may pass `g_battle_info` itself, which then needs no copy; the indexes are
    // rebuilt in either case.
    if (&record != &g_battle_info)
        g_battle_info = record;
    indexByDeadCard(g_battle_dead_drops, record.drops, &DeadDrop::drop_card_id);
    indexByDeadCard(g_kill_record_array, record.kill_record, &KillRecord::dead_card_id);
    indexByDeadCard(g_multi_kill_array, record.multi_kill, &MultiKill::dead_card_id);

    const auto& enemies = record.enemy_team_cards;
    report(enemies.size() <= g_in_battle_enemy_battle_array.size(), "no more than nine enemies");
    // The smaller size bounds the loop: with ten enemies it ends after slot 8, and the tenth is
    // left out.
    for (std::size_t slot = 0; slot < std::min(enemies.size(), g_in_battle_enemy_battle_array.size());
         ++slot) {
        const CardData& card = enemies[slot].card_data;
        g_in_battle_enemy_battle_array[slot] = card.id;
        // An id of 0 marks an empty slot: it is written to the array, but there is no card data to
        // add.
        if (card.id != 0)
            in_battle_enemy_card_data_manager.AddByID(card.id, card);
    }
}

// Only adds to the set. A caller that wants just this record's dead must empty the set first, as
// `EndBattle` does.
void rememberDead(const BattleProgress& record) {
    g_my_card_has_dead.insert(record.result.dead_card_ids.begin(), record.result.dead_card_ids.end());
}

}  // namespace

// Empties the old formation and the copied card data first, so that no card of an earlier team
// stays in a slot that the new team leaves free.
void setBattleFormation(const OneTeam& team) {
    g_my_battle_array.fill(0);
    in_battle_my_card_data_manager.Clean();
    for (int i = 0; i < std::ssize(team.members); ++i) {
        const std::uint32_t id = team.members[static_cast<std::size_t>(i)].cardId;
        // Converts the member's place in the team to one of the nine battle slots; a member with a
        // negative result is left out.
        const int slot = getTeamPosFiveToNineByIdx(i);
        if (id == 0 || slot < 0)
            continue;
        g_my_battle_array[static_cast<std::size_t>(slot)] = id;
        // A card without data still takes its slot, but gets no entry among the battle's cards.
        if (const CardData* const card = my_card_data_manager.GetByID(id))
            in_battle_my_card_data_manager.AddByID(id, *card);
    }
}

// The helper's id is 0 if no helper was chosen, since `ResetBattle` empties `g_battle_friend`.
StartBattle stageBattle(std::uint32_t battleId, std::uint32_t wave) {
    return {.battleId = battleId,
            .wave = wave,
            .formation = formation(),
            .helperCardId = g_battle_friend.leaderCard.id};
}

Ref<WaitProgress> BeginBattle(Node& screen, std::uint32_t battleId, std::uint32_t wave, Outcome ifAnswerLost,
                              std::function<void()> refresh) {
    return requestOnce(screen, e_command::startBattle, stageBattle(battleId, wave), std::move(ifAnswerLost),
                       std::move(refresh));
}

Ref<WaitProgress> BeginPVPBattle(Node& screen, Outcome ifAnswerLost) {
    return requestPlayerBattle(screen, e_command::startPvpBattle, pvpBattle(),
                               withSwords(std::move(ifAnswerLost)));
}

// Wraps the usual request against a player and adds the time from the report, so both
// `g_pvp_enemy_id` and `g_pvp_revenge_time_ago` must be set.
Ref<WaitProgress> BeginPVPRevenge(Node& screen, Outcome ifAnswerLost) {
    const ReqRevengeBattle revenge{.battle = pvpBattle(),
                                   .timeAgo = static_cast<std::uint32_t>(g_pvp_revenge_time_ago)};
    return requestPlayerBattle(screen, e_command::startRevenge, revenge, withSwords(std::move(ifAnswerLost)));
}

// Doesn't go through `withSwords`, so the caller's own question after a lost answer is kept.
Ref<WaitProgress> BeginFriendBattle(Node& screen, Outcome ifAnswerLost) {
    return requestPlayerBattle(screen, e_command::startFriendBattle, pvpBattle(), std::move(ifAnswerLost));
}

Ref<WaitProgress> BeginNoFriendBattle(Node& screen, Outcome ifAnswerLost) {
    return requestPlayerBattle(screen, e_command::startStrangerBattle, pvpBattle(), std::move(ifAnswerLost));
}

Ref<WaitProgress> BeginLBSPVPBattle(Node& screen, Outcome ifAnswerLost) {
    return beginNearbyBattle(screen, std::move(ifAnswerLost));
}

Ref<WaitProgress> BeginLBSPVEBattle(Node& screen, Outcome ifAnswerLost) {
    return beginNearbyBattle(screen, std::move(ifAnswerLost));
}

Ref<WaitProgress> BeginAncientRuinsBattle(Node& screen, std::function<void()> refresh) {
    if (g_ancient_attack_tower == 3)
        return nullptr;
    AncientAttack attack{.targetId = static_cast<std::uint32_t>(g_ancient_attack_tower)};
    if (g_ancient_battle_info)
        attack.team = g_ancient_battle_info->team;
    // Works on the copy in the request: cards that the player has lost are not sent, and the
    // stored team stays unchanged.
    CheckAncientBattleTeam(attack.team);
    // Every attack changes `inARow`: if the answer is lost, a new value shows that the attack took place.
    const auto inARow = [] { return g_ancient_battle_info ? g_ancient_battle_info->inARow : 0; };
    // `before` is read now, while `isThere` reads the value again later. If it was 4 and is then
    // 5, the attack counts as fought; if it is still 4, it doesn't. Without camp war data the
    // value counts as 0.
    return requestOnce(screen, e_command::attackInCampWar, attack,
                       {.words = "battle_unseen",
                        .isThere = [inARow, before = inARow()] { return inARow() != before; },
                        .question = {e_command::getCampBattle}},
                       std::move(refresh));
}

std::uint32_t EndBattle(const BattleProgress& record) {
    writeBattleLog(std::string(76, '/') + '\n' + textOf(record) + '\n');
    storeRecord(record);
    // Must come before `rememberDead`, so that the set holds the dead of this record alone.
    g_my_card_has_dead.clear();
    rememberDead(record);
    return record.error_code;
}

// Unlike `EndBattle`, keeps the dead that are already in the set and adds the new ones.
void EndPVPBattle(const BattleProgress& record) {
    storeRecord(record);
    rememberDead(record);
}

void EndLBSBattle(const BattleProgress& record) {
    EndPVPBattle(record);
}

void ResetBattle() {
    g_pvp_enemy_id = g_pvp_revenge_time_ago = 0;
    g_battle_friend = {};
    g_ancient_attack_tower = 3;
    g_battle_info = {};
    g_in_battle_my_battle_array.fill(0);
    g_in_battle_enemy_battle_array.fill(0);
    g_battle_mode = 0;
    g_my_battle_array.fill(0);
    g_my_card_has_dead.clear();
    g_battle_dead_drops.clear();
    g_kill_record_array.clear();
    g_multi_kill_array.clear();
    g_battle_speedup_ratio = 2;
    g_battle_auto_forward = false;
}

// Works on a copy and writes 0 over each dead card, so the living keep their slots: 5, 0, 8 with
// card 8 dead becomes 5, 0, 0.
FormationIds Get_Real_Battle_Array() {
    FormationIds living = g_my_battle_array;
    for (std::uint32_t& id : living) {
        if (g_my_card_has_dead.contains(id))
            id = 0;
    }
    return living;
}

// A lost card's place is set to 0 rather than erased, so the other members keep their positions.
// Places that are already empty are skipped.
void CheckAncientBattleTeam(OneTeam& team) {
    for (std::size_t i = 0; i < std::min(team.members.size(), TeamManager::kPositions); ++i) {
        CardEquips& member = team.members[i];
        if (member.cardId == 0 || my_card_data_manager.GetByID(member.cardId))
            continue;
        member.cardId = 0;
        std::ranges::fill(member.equips.equipIds, 0);
    }
}
