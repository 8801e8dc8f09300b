// A league at any stage, for pictures and tests of its screens.
#pragma once

#include "Classes/core/state/LeagueState.h"
#include "engine/base/clock.h"

// The players 1001 to 1064, eight to a group; the sample player is the first of group D. The first player of
// a battle wins, but in every third battle the second.
inline LeagureInfo sampleLeague(int stage, std::int64_t nextRound = engine::wallSeconds() + 9'252) {
    constexpr int kOwnPlace = 24, kRounds = 6;
    constexpr int kFaces[] = {153048, 141047, 152036, 143034, 121014, 122051, 141045, 151042};
    constexpr const char* kNames[] = {"Old Matti",   "Borun",        "Windrunner", "Night Queen",
                                      "Thistlewick", "青龙在天之上", "Ysolde",     "Aaaaaaaaaaaaaaaaaaaa"};
    const bool isOver = stage == kRounds;  // if so, `nextRound` is the start of the next season
    const auto next = static_cast<std::int32_t>(nextRound);
    LeagureInfo info{
        .openTime = isOver ? next : next - 19'252, .stage = stage, .nextRoundTime = isOver ? 0 : next};
    std::vector<int> left;
    for (int i = 0; i < 64; ++i) {
        const int id = i == kOwnPlace ? 1001 : i == 0 ? 1001 + kOwnPlace : 1001 + i;
        info.players.push_back({.playerId = id,
                                .name = id == 1001 ? "Emberhand" : kNames[(i + i / 8) % 8],
                                .level = 20 + i,
                                .strength = 2000 + 37 * i,
                                .score = 1200 + 11 * i,
                                .headConfigId = kFaces[(i * 3 + i / 8) % 8],
                                .headGrade = 1 + i % 5});
        left.push_back(id);
    }
    for (int round = 0; round <= stage && round < kRounds; ++round) {
        std::vector<int> winners;
        for (std::size_t i = 0; i < left.size(); i += 2) {
            const int number = static_cast<int>(info.battles.size());
            const int winner = left[i + (number % 3 == 2 ? 1 : 0)];
            info.battles.push_back({.battleId = 500 + number,
                                    .round = round,
                                    .winnerId = round < stage ? winner : 0,
                                    .player1Id = left[i],
                                    .player2Id = left[i + 1]});
            winners.push_back(winner);
        }
        left = winners;
    }
    return info;
}

inline BetData sampleBet(int battleId, int stake, int result = -1, int playerId = 1001) {
    return {.battleId = battleId, .stake = stake, .result = result, .playerId = playerId};
}
