// The player's teams.
#include "Classes/core/TeamManager.h"

#include <algorithm>

#include "Classes/core/PlayerState.h"
#include "Classes/core/Replies.h"

// Keeps the player's teams by type, together with a filtered copy of the current one for display.
// Each team is brought to a fixed shape of positions and slots when it is set, so that the other
// methods can index into it. Changes made by the manager's own methods mark the copy dirty, and
// the next call of getZeroRejectNowTeam rebuilds it. Edits stay local until send passes the team's
// present state on.
TeamManager g_team_manager;

// Both types have a padded, empty team from the start, so looking them up gives a pointer even
// before a team has been set.
TeamManager::TeamManager() {
    for (const e_TeamType type : {TEAM_PVE, TEAM_PVP})
        setOneTeam(OneTeam{.teamType = type});
}

void TeamManager::setOneTeam(OneTeam team) {
    m_nowTeamDirty = true;
    setTeamFormatsSpecifications(&team);
    // std::move is only a cast here, so the key is still read from an intact team; the contents
    // move in the assignment itself.
    m_teams[static_cast<e_TeamType>(team.teamType)] = std::move(team);
}

// The pointer leads into the map. It survives the adding of other types, but setting the same type
// again overwrites what it points to.
OneTeam* TeamManager::getTeamByType(e_TeamType type) {
    const auto team = m_teams.find(type);
    return team == m_teams.end() ? nullptr : &team->second;
}

void TeamManager::setNowTeamType(e_TeamType type) {
    m_nowTeamType = type;
    m_nowTeamDirty = true;
}

const OneTeam& TeamManager::getZeroRejectNowTeam() {
    // Reading the flag also clears it, so a change costs one rebuild. The reference returned stays
    // the same object, whose contents change with a later rebuild.
    if (!std::exchange(m_nowTeamDirty, false))
        return m_nowTeamCache;
    const OneTeam* team = getNowTeam();
    m_nowTeamCache = team ? *team : OneTeam();
    auto& members = m_nowTeamCache.members;
    std::erase_if(members, [](const CardEquips& member) { return member.cardId == 0; });
    // Stable, so the others keep their order: cards 7, 0, 4, 9 with leader 9 become 9, 7, 4. An
    // index in this list is therefore no position in the team.
    std::ranges::stable_partition(members, [leader = m_nowTeamCache.leaderCardId](const CardEquips& member) {
        return member.cardId == leader;
    });
    return m_nowTeamCache;
}

bool TeamManager::swapTeamData(e_TeamType type, const std::vector<std::uint32_t>& order) {
    m_nowTeamDirty = true;
    return swapTeamData(getTeamByType(type), order);
}

bool TeamManager::swapTeamData(OneTeam* team, const std::vector<std::uint32_t>& order) {
    if (!team)
        return false;
    // The members are overwritten below while their old values are still being read, hence the
    // copy.
    const std::vector<CardEquips> before = team->members;
    // Each old member is placed at most once, so an id repeated in the order can't duplicate a
    // card. Members 11, 12, 0 with the order 12, 0, 11 become 12, 0, 11.
    std::vector<bool> taken(before.size());
    for (CardEquips& member : team->members) {
        member.cardId = 0;
        member.equips.equipIds.resize(kSlots);
    }
    for (std::size_t i = 0; i < std::min(order.size(), team->members.size()); ++i)
        for (std::size_t j = 0; j < before.size(); ++j)
            if (!taken[j] && before[j].cardId == order[i]) {
                team->members[i] = before[j];
                taken[j] = true;
                break;
            }
    // True says only that there was a team. An id that no member has leaves card 0 at its
    // position.
    return true;
}

// No page is named as asker: the page that changed the team may be closed when the answer arrives.
void TeamManager::send(e_TeamType type) {
    if (const OneTeam* const team = getTeamByType(type))
        askForBooks(e_command::setTeam, bytesOf(e_command::setTeam, *team));
}

int TeamManager::getEquipIDByPlaceAndPos(int position, int slot) {
    const OneTeam* team = getNowTeam();
    if (!team || position < 0 || slot < 0 || static_cast<std::size_t>(position) >= team->members.size())
        return 0;
    const auto& slots = team->members[position].equips.equipIds;
    return static_cast<std::size_t>(slot) < slots.size() ? static_cast<int>(slots[slot]) : 0;
}

bool TeamManager::findEquipPlaceAndPosByEquipId(const OneTeam* team, int& position, int& slot, int equipId) {
    if (!team)
        return false;
    for (std::size_t i = 0; i < team->members.size(); ++i) {
        const auto& slots = team->members[i].equips.equipIds;
        // An id of 0 finds the first empty slot. The two outputs are written only on success.
        const auto found = std::ranges::find(slots, static_cast<std::uint32_t>(equipId));
        if (found == slots.end())
            continue;
        position = static_cast<int>(i);
        slot = static_cast<int>(found - slots.begin());
        return true;
    }
    return false;
}

void TeamManager::setTeamFormatsSpecifications(OneTeam* team) {
    if (!team)
        return;
    // Only grows: three members become five, while seven stay seven.
    team->members.resize(std::max(team->members.size(), kPositions));
    for (CardEquips& member : team->members)
        member.equips.equipIds.resize(std::max(member.equips.equipIds.size(), kSlots));
}

std::vector<int> TeamManager::getAllTeamMember() const {
    std::vector<int> cards;
    for (const auto& [type, team] : m_teams)
        for (const CardEquips& member : team.members) {
            const int card = static_cast<int>(member.cardId);
            if (card != 0 && std::ranges::find(cards, card) == cards.end())
                cards.push_back(card);
        }
    return cards;
}

void TeamManager::removeEquipment(std::uint32_t equipId) {
    for (const e_TeamType type : {TEAM_PVE, TEAM_PVP})
        if (OneTeam* team = getTeamByType(type))
            for (CardEquips& member : team->members)
                for (std::uint32_t& worn : member.equips.equipIds)
                    if (worn == equipId) {
                        worn = 0;
                        m_nowTeamDirty = true;
                    }
}

void TeamManager::removeCard(std::uint32_t cardId) {
    m_nowTeamDirty = true;
    for (auto& [type, team] : m_teams)
        removeFromTeam(team, cardId);
}

const CardData* leaderOf(const OneTeam* team) {
    return team ? my_card_data_manager.GetByID(team->leaderCardId) : nullptr;
}
