// The league as the server has told it last.
#pragma once

#include <algorithm>
#include <vector>

#include "Classes/core/state/State.h"
#include "Classes/net/records/LeagueMessages.h"

struct LeagueState {
    LeagureInfo info;
    std::vector<BetData> bets;         // the player's own
    std::vector<LeagureAward> awards;  // of past seasons, still to be taken

    // Bets that are decided, and awards.
    int waitingRewards() const {
        const auto isDecided = [](const BetData& bet) { return bet.result >= 0; };
        return static_cast<int>(std::ranges::count_if(bets, isDecided) + std::ssize(awards));
    }
};
inline LeagueState& leagueState() {
    return state<LeagueState>();
}
