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
    OneTeam* getTeamByType(e_TeamType type);  // null when there is none
    e_TeamType getNowTeamType() const { return m_nowTeamType; }
    void setNowTeamType(e_TeamType type);
    OneTeam* getNowTeam() { return getTeamByType(m_nowTeamType); }
    // The current team without empty positions, its leader first.
    const OneTeam& getZeroRejectNowTeam();

    // Puts the team's positions into the order of these cards, each with what it wears.
    bool swapTeamData(e_TeamType type, const std::vector<std::uint32_t>& order);
    static bool swapTeamData(OneTeam* team, const std::vector<std::uint32_t>& order);

    // Tells the server how a team stands now, without waiting for the answer.
    void send(e_TeamType type);
    // False: the team has been told anew since, and the answer is out of date.
    bool wasAnswered(std::uint32_t type);
    // After a lost connection, which may have taken some of it along.
    void sendAgain();

    int getEquipIDByPlaceAndPos(int position, int slot);  // 0 outside the team
    static bool findEquipPlaceAndPosByEquipId(const OneTeam* team, int& position, int& slot, int equipId);
    static void setTeamFormatsSpecifications(OneTeam* team);
    // The cards of all teams, each once.
    std::vector<int> getAllTeamMember() const;
    void removeEquipment(std::uint32_t equipId);
    // His place stays empty, with what he wore; another member leads.
    void removeCard(std::uint32_t cardId);

private:
    std::map<e_TeamType, OneTeam> m_teams;
    std::map<std::uint32_t, int> m_unanswered;  // how often each team was told since
    e_TeamType m_nowTeamType = TEAM_PVE;
    OneTeam m_nowTeamCache;
    bool m_nowTeamDirty = true;
};

extern TeamManager g_team_manager;

// Null without a team, or when he has gone.
const CardData* leaderOf(const OneTeam* team);
