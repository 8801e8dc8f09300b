// The league as last received: sixty-four players in eight groups, the finals among the groups' winners, and
// the player's bets.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "Classes/core/state/State.h"
#include "Classes/net/records/LeagueMessages.h"

// The gold, gems and items of the reward that was taken last.
struct LeagueGain {
    int gold = 0, gems = 0;
    std::map<int, int> items;
};

struct LeagueHelper {
    static constexpr int kGroups = 8, kFinals = 8;  // the finals are listed as group `kFinals`
    static constexpr int kMostBets = 3;

    LeagureInfo info;
    std::vector<BetData> bets;
    std::vector<LeagureAward> awards;  // the awards of past seasons that the player hasn't taken
    LeagueGain gain;

    void take(const LeagureInfo& told);
    // The time at which the next round begins or, after the last round, the next league. 0: unknown.
    int nextTime() const { return info.nextRoundTime != 0 ? info.nextRoundTime : info.openTime; }

    // --- players and battles. An unknown id gives a player without a name, or a null battle.
    const LeagurePlayer& getPlayerInfoById(int playerId) const;
    const LeagureBattle* GetBattleById(int battleId) const;
    // Returns the group's battles up to the present round, ordered by round.
    const std::vector<LeagureBattle>& getBattlesInfoByTeamId(int group) const;
    int getGroupIndexByBattleId(int battleId) const;            // -1: in no group
    int getUserGroupIndex() const { return m_userGroupIndex; }  // -1: the player is in no group

    // --- bets
    const BetData* GetBetDataByBattleId(int battleId) const;  // null: no such bet; valid until `bets` changes
    void AddBetData(const BetData& bet);                      // replaces an earlier bet on the same battle
    void RemoveBetDataByBattleId(int battleId);
    static bool isDecided(const BetData& bet) { return bet.result >= 0; }
    // Returns the gems that a decided bet pays: a multiple of the stake if it was won, otherwise the stake.
    static int tokensOf(const BetData& bet);
    int acceptable_token() const;  // the gems that all decided bets pay together
    // How many rewards the player can take: awards, and what decided bets pay.
    int waitingRewards() const;

private:
    void groupBattles();

    std::map<int, LeagurePlayer> m_players;  // by id; holds players of earlier seasons too
    std::map<int, std::vector<LeagureBattle>> m_groups;
    int m_userGroupIndex = -1;
};
inline LeagueHelper& leagueState() {
    return state<LeagueHelper>();
}

// The page of the league's screen that was open last. After a replay or a bet it opens again.
struct LeaguePages {
    int page = 0;
    bool m_isReturnFromOtherScene = false;
};
inline LeaguePages& leaguePages() {
    return state<LeaguePages>();
}

// The battle that the betting screen shows, and the player's choices there.
struct LeagueBetState {
    int battle_id = 0, round = 0;
    LeagurePlayer player[2];
    int selected = 0, stake = 0;  // the index in `player` of the player to bet on, and the gems
};
inline LeagueBetState& leagueBetState() {
    return state<LeagueBetState>();
}

// The names and pictures shown before and after a replay.
struct LeagueShowState {
    struct Side {
        std::string name;
        int configId = 0;  // of the card shown with the name
    } left, right;
    std::function<void()> introFinished;
    std::string winnerImage, winnerName;
    std::function<void()> endFinished;
};
inline LeagueShowState& leagueShowState() {
    return state<LeagueShowState>();
}
