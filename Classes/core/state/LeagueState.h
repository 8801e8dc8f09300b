// The league: sixty-four players in eight groups, the finals among the groups' winners, and the player's bets
// on it, all as the server has told it last.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "Classes/core/state/State.h"
#include "Classes/net/records/LeagueMessages.h"

// What the latest bet or season has given.
struct LeagueGain {
    int gold = 0, gems = 0;
    std::map<int, int> items;
};

struct LeagueHelper {
    static constexpr int kGroups = 8, kFinals = 8;  // the finals come after the groups A to H
    static constexpr int kMostBets = 3;

    LeagureInfo info;
    std::vector<BetData> bets;         // the player's own
    std::vector<LeagureAward> awards;  // of past seasons, still to be taken
    LeagueGain gain;

    void take(const LeagureInfo& told);
    // Of the next round; after the last one, when another league opens. 0: nobody knows.
    int nextTime() const { return info.nextRoundTime != 0 ? info.nextRoundTime : info.openTime; }

    // --- players and battles. An id that nobody has told gives a player without a name, and no battle.
    const LeagurePlayer& getPlayerInfoById(int playerId) const;
    const LeagureBattle* GetBattleById(int battleId) const;
    // In the order of the bracket: four battles, two, and the group's final.
    const std::vector<LeagureBattle>& getBattlesInfoByTeamId(int group) const;
    int getGroupIndexByBattleId(int battleId) const;            // -1: in none
    int getUserGroupIndex() const { return m_userGroupIndex; }  // -1: he doesn't take part

    // --- bets
    const BetData* GetBetDataByBattleId(int battleId) const;  // null; good until the bets change
    void AddBetData(const BetData& bet);                      // one a battle
    void RemoveBetDataByBattleId(int battleId);
    static bool isDecided(const BetData& bet) { return bet.result >= 0; }
    // What a decided bet brings: a good one pays, for any other the stake comes back.
    static int tokensOf(const BetData& bet);
    int acceptable_token() const;  // of all decided bets
    // Decided bets, and awards.
    int waitingRewards() const;

private:
    void groupBattles();

    std::map<int, LeagurePlayer> m_players;  // of this season and of those before
    std::map<int, std::vector<LeagureBattle>> m_groups;
    int m_userGroupIndex = -1;
};
inline LeagueHelper& leagueState() {
    return state<LeagueHelper>();
}

// The league's pages, for whoever comes back to them.
struct LeaguePages {
    int page = 0;  // that was left
    bool m_isReturnFromOtherScene = false;
};
inline LeaguePages& leaguePages() {
    return state<LeaguePages>();
}

// The battle that the betting screen is about, and who opens it has set.
struct LeagueBetState {
    int battle_id = 0, round = 0;
    LeagurePlayer player[2];
    int selected = 0, stake = 0;  // whom it goes on, and how much
};
inline LeagueBetState& leagueBetState() {
    return state<LeagueBetState>();
}

// What frames the replay of a battle.
struct LeagueShowState {
    struct Side {
        std::string name;
        int configId = 0;  // of the card that stands for him
    } left, right;
    std::function<void()> introFinished;
    std::string winnerImage, winnerName;
    std::function<void()> endFinished;
};
inline LeagueShowState& leagueShowState() {
    return state<LeagueShowState>();
}
