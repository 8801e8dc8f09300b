// Teams and what their members wear.
#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

#include "share/include/Record.h"

struct EquipsInCardPos : Record<EquipsInCardPos> {
    std::vector<std::uint32_t> equipIds;  // by slot; 0 for an empty slot
    static bool fields(auto& io, auto& record) { return io(record.equipIds); }
};

// One position of a team.
struct CardEquips : Record<CardEquips> {
    std::uint32_t cardId = 0;  // 0: the position is empty
    EquipsInCardPos equips;
    static bool fields(auto& io, auto& record) { return io(record.cardId, record.equips); }
};

enum e_TeamType : std::uint32_t { TEAM_PVE = 1, TEAM_PVP = 2 };  // against the computer, against players

struct OneTeam : Record<OneTeam> {
    std::uint32_t teamType = 0;
    std::uint32_t leaderCardId = 0;
    std::vector<CardEquips> members;
    static bool fields(auto& io, auto& record) {
        return io(record.teamType, record.leaderCardId, record.members);
    }
};

// Removes a card from a team. If it was the leader, the first remaining member becomes leader.
inline void removeFromTeam(OneTeam& team, std::uint32_t cardId) {
    for (CardEquips& member : team.members)
        if (member.cardId == cardId)
            member.cardId = 0;
    if (team.leaderCardId != cardId)
        return;
    const auto next =
        std::ranges::find_if(team.members, [](const CardEquips& one) { return one.cardId != 0; });
    team.leaderCardId = next == team.members.end() ? 0 : next->cardId;
}

struct MyTeams : Record<MyTeams> {
    std::vector<OneTeam> teams;
    static bool fields(auto& io, auto& record) { return io(record.teams); }
};

struct SetTeamResult : Record<SetTeamResult> {
    enum Verdict : std::uint32_t { saved = 0, notPossible = 1, wornTwice = 13 };
    std::uint32_t result = saved;
    OneTeam team;
    static bool fields(auto& io, auto& record) { return io(record.result, record.team); }
};

struct GetMyBattleTeam : Record<GetMyBattleTeam> {
    static bool fields(auto& io, auto&) { return io(); }
};

struct MyBattleTeam : Record<MyBattleTeam> {
    std::vector<std::int32_t> formation;
    static bool fields(auto& io, auto& record) { return io(record.formation); }
};
