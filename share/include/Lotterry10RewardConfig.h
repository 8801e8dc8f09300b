// The chest that several draws of ten with gems earn ("lottery10_reward.xml").
#pragma once

#include <string>
#include <vector>

#include "share/include/TableSet.h"

struct S_Lotterry10RewardItem {
    int id = 0, type = 0, count = 0;
};

class Lotterry10RewardConfig : public Table<Lotterry10RewardConfig> {
public:
    bool LoadLotterry10Reward(const std::string& path);
    const std::vector<S_Lotterry10RewardItem>& getReward() const { return m_rewards; }

private:
    std::vector<S_Lotterry10RewardItem> m_rewards;
};
