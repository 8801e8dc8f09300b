// The league as last received: sixty-four players in eight groups, the finals among the groups' winners, and
// the player's bets.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "Classes/core/state/State.h"
#include "Classes/net/records/LeagueMessages.h"

// What the latest bet or season has brought.
struct LeagueGain {
    int gold = 0, gems = 0;
    std::map<int, int> items;
};

struct LeagueHelper {
    static constexpr int kGroups = 8, kFinals = 8;  // the finals' index follows those of the groups A to H
    static constexpr int kMostBets = 3;

    LeagureInfo info;
    std::vector<BetData> bets;         // the player's bets
    std::vector<LeagureAward> awards;  // of past seasons, not taken yet
    LeagueGain gain;

    void take(const LeagureInfo& told);
    // Returns when the next round begins; after the last one, when the next league does. 0: unknown.
    int nextTime() const { return info.nextRoundTime != 0 ? info.nextRoundTime : info.openTime; }

    // --- players and battles. An unknown id gives a player without a name, or no battle.
    const LeagurePlayer& getPlayerInfoById(int playerId) const;
    const LeagureBattle* GetBattleById(int battleId) const;
    // Returns a group's battles in the order of the bracket: four, then two, then its final.
    const std::vector<LeagureBattle>& getBattlesInfoByTeamId(int group) const;
    int getGroupIndexByBattleId(int battleId) const;            // -1: in no group
    int getUserGroupIndex() const { return m_userGroupIndex; }  // -1: the player doesn't take part

    // --- bets
    const BetData* GetBetDataByBattleId(int battleId) const;  // null: none; valid until the bets change
    void AddBetData(const BetData& bet);                      // replaces an earlier bet on the same battle
    void RemoveBetDataByBattleId(int battleId);
    static bool isDecided(const BetData& bet) { return bet.result >= 0; }
    // What a decided bet pays: a multiple of the stake if it was won, otherwise the stake itself.
    static int tokensOf(const BetData& bet);
    int acceptable_token() const;  // the sum of all decided bets
    // The number of decided bets and awards.
    int waitingRewards() const;

private:
    void groupBattles();

    std::map<int, LeagurePlayer> m_players;  // the players of this season and earlier seasons
    std::map<int, std::vector<LeagureBattle>> m_groups;
    int m_userGroupIndex = -1;
};
inline LeagueHelper& leagueState() {
    return state<LeagueHelper>();
}

// The league's page to return to.
struct LeaguePages {
    int page = 0;  // the page that was open last
    bool m_isReturnFromOtherScene = false;
};
inline LeaguePages& leaguePages() {
    return state<LeaguePages>();
}

// The battle that the betting screen shows, set by the page that opens it.
struct LeagueBetState {
    int battle_id = 0, round = 0;
    LeagurePlayer player[2];
    int selected = 0, stake = 0;  // the id of the player to bet on, and the gems
};
inline LeagueBetState& leagueBetState() {
    return state<LeagueBetState>();
}

// The names and pictures shown before and after a replay.
struct LeagueShowState {
    struct Side {
        std::string name;
        int configId = 0;  // of the card shown for this player
    } left, right;
    std::function<void()> introFinished;
    std::string winnerImage, winnerName;
    std::function<void()> endFinished;
};
inline LeagueShowState& leagueShowState() {
    return state<LeagueShowState>();
}
