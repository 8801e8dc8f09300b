// What a league season pays for the round a player reached ("leagure_reward.xml"), and when rounds are
// played.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "share/include/CardRecords.h"
#include "share/include/TableSet.h"

// Equipment of one colour: `count` pieces, each drawn from `ids`.
struct LeagueEquipReward {
    int count = 0;
    std::vector<int> ids;
};

struct S_LeagureReward {
    int round = 0, gold = 0, token = 0;
    std::vector<ItemData> items;
    LeagueEquipReward blue, purple, orange, purplePath, orangePath;
};

class CLeagureRewardConfig : public Table<CLeagureRewardConfig> {
public:
    bool LoadLeagureReward(const std::string& path);
    const S_LeagureReward* GetLeagureReward(int round) const;  // null if the table lacks the round

    // Used by the server: how many hours after the season's beginning each round (0 to 5) is played.
    bool LoadLeagureTime(const std::string& path);
    int GetLeagureTimeByRound(int round) const;  // seconds after the season begins; 0 for an unknown round

private:
    std::map<int, S_LeagureReward> m_rewards;
    std::map<int, int> m_hours;
};
