// The player's teams, and which of them the screens show and edit.
#pragma once

#include <map>
#include <vector>

#include "Classes/net/records/TeamRecords.h"

struct CardData;

class TeamManager {
public:
    static constexpr std::size_t kPositions = 5, kSlots = 6;

    TeamManager();
    void setOneTeam(OneTeam team);
    OneTeam* getTeamByType(e_TeamType type);  // null: there is no such team
    e_TeamType getNowTeamType() const { return m_nowTeamType; }
    void setNowTeamType(e_TeamType type);
    OneTeam* getNowTeam() { return getTeamByType(m_nowTeamType); }
    // The current team without empty positions, its leader first.
    const OneTeam& getZeroRejectNowTeam();

    // Puts the members, with their equipment, into the order of the card ids in `order`.
    bool swapTeamData(e_TeamType type, const std::vector<std::uint32_t>& order);
    static bool swapTeamData(OneTeam* team, const std::vector<std::uint32_t>& order);

    // Sends the team's present state to the server, without waiting for the answer.
    void send(e_TeamType type);

    int getEquipIDByPlaceAndPos(int position, int slot);  // 0: the slot is empty, or outside the team
    static bool findEquipPlaceAndPosByEquipId(const OneTeam* team, int& position, int& slot, int equipId);
    static void setTeamFormatsSpecifications(OneTeam* team);
    // The cards of all teams, each once.
    std::vector<int> getAllTeamMember() const;
    void removeEquipment(std::uint32_t equipId);
    // Removes a card from all teams. Its position stays empty and keeps the equipment. If the card was the
    // leader, the first remaining member becomes leader.
    void removeCard(std::uint32_t cardId);

private:
    std::map<e_TeamType, OneTeam> m_teams;
    e_TeamType m_nowTeamType = TEAM_PVE;
    OneTeam m_nowTeamCache;
    bool m_nowTeamDirty = true;
};

extern TeamManager g_team_manager;

// Null if there is no team, or if the player doesn't own its leader.
const CardData* leaderOf(const OneTeam* team);
