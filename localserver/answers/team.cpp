// Reads and changes the player's teams and their equipment.
#include <algorithm>
#include <set>

#include "localserver/Answers.h"
#include "localserver/Trade.h"
#include "share/include/EquipConfig.h"
#include "share/include/GlobalConfig.h"
#include "share/include/UnlockLevels.h"
#include "share/include/VaskUtility.h"

namespace {

// Counts places including empty ones, whatever the player's level.
constexpr std::size_t kMembers = 5;

using enum SetTeamResult::Verdict;

bool canStand(Player& player, const OneTeam& team) {
    // Holds one entry for each filled place, so its size is also the number of members to compare
    // with the places open at the player's level.
    std::set<int> heroes;  // a hero may be in a team only once
    for (const CardEquips& member : team.members) {
        // An id of 0 stands for an empty place.
        if (member.cardId == 0)
            continue;
        // Compares heroes, not cards: two different cards of the same hero can't stand together. A
        // card that the player doesn't own is refused too.
        const CardData* card = findCard(player, member.cardId);
        if (!card || !heroes.insert(heroOfKind(static_cast<int>(card->configId))).second)
            return false;
    }
    // A leader of 0 must be ruled out first, since the search would find it in any empty place.
    return team.leaderCardId != 0 && team.members.size() <= kMembers &&
           std::ssize(heroes) <= openTeamPlaces(player.info.level) &&
           std::ranges::find(team.members, team.leaderCardId, &CardEquips::cardId) != team.members.end();
}

// Checks a member's equipment. `worn` collects the equipment of the whole team.
SetTeamResult::Verdict judge(Player& player, const CardEquips& member, std::set<std::uint32_t>& worn) {
    const EquipConfig& table = *EquipConfig::GetInstance();
    // Made anew for each member, unlike `worn`: two heroes may wear pieces of the same group, but
    // no piece may be worn by both.
    std::set<int> groups;  // a hero may wear only one piece of each group
    int pieces = 0;
    for (const std::uint32_t id : member.equips.equipIds) {
        if (id == 0)
            continue;
        const EquipData* equip = findEquip(player, id);
        const int kind = equip ? static_cast<int>(equip->configId) : 0;
        if (!equip || table.GetEquipType(kind) == EquipConfig::kPaper)
            return notPossible;
        const int group = table.GetEquipMutexNum(kind);
        // A group of 0 or less sets no restriction, so several such pieces can be worn together.
        if (!worn.insert(id).second || (group > 0 && !groups.insert(group).second))
            return wornTwice;
        ++pieces;
    }
    // Two separate limits: the list may not be longer than the number of slots there are, and the
    // pieces in it may not exceed the slots open at the player's level.
    const bool hasSlots = member.equips.equipIds.size() <= std::size(g_unlock_equip_slot_level) &&
                          pieces <= openEquipSlots(player.info.level);
    return hasSlots ? saved : notPossible;
}

SetTeamResult::Verdict judge(Player& player, const OneTeam& team) {
    // `save` uses the type as the key of the player's teams, so other values must be stopped here.
    if ((team.teamType != TEAM_PVE && team.teamType != TEAM_PVP) || !canStand(player, team))
        return notPossible;
    std::set<std::uint32_t> worn;
    // The first fault found decides the verdict for the whole team.
    for (const CardEquips& member : team.members)
        if (const SetTeamResult::Verdict verdict = judge(player, member, worn); verdict != saved)
            return verdict;
    return saved;
}

// Saves a team. At low levels both teams are the same.
void save(Player& player, OneTeam team) {
    player.teams[team.teamType] = team;
    if (player.info.level >= GlobalConfig::GetInstance()->FindByKeyAsInt("pvp_team_open_level"))
        return;
    // Works in both directions: saving either team overwrites the other until the level is
    // reached. From then on they are kept apart.
    team.teamType = team.teamType == TEAM_PVE ? TEAM_PVP : TEAM_PVE;
    player.teams[team.teamType] = team;
}

}  // namespace

void teamAnswers(Answers& on) {
    on(e_command::getBattleTeam, [](World&, Session& session, const Message&) {
        session.send(e_command::myBattleTeam, MyBattleTeam{.formation = session.player->battleTeam});
    });
    on(e_command::getTeams, [](World&, Session& session, const Message&) {
        MyTeams reply;
        for (const auto& [type, team] : session.player->teams)
            reply.teams.push_back(team);
        session.send(e_command::myTeams, reply);
    });
    on(e_command::setTeam, [](World&, Session& session, const Message& request) {
        Player& player = *session.player;
        const auto team = request.as<OneTeam>();
        // The whole team is judged before anything is stored, so a refused one leaves the player's
        // teams unchanged.
        const SetTeamResult::Verdict verdict = judge(player, team);
        if (verdict == saved)
            save(player, team);
        // Looked up after saving, so the answer shows what is really stored: the new team if
        // accepted, otherwise the former one, or an empty team if there is none.
        const auto kept = player.teams.find(team.teamType);
        session.send(
            e_command::setTeamResult,
            SetTeamResult{.result = verdict, .team = kept == player.teams.end() ? OneTeam() : kept->second});
    });
}
