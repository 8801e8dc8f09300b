// The chest that several draws of ten with gems earn.
#include "share/include/Lotterry10RewardConfig.h"

#include "share/include/TableLoader.h"

bool Lotterry10RewardConfig::LoadLotterry10Reward(const std::string& path) {
    std::vector<S_Lotterry10RewardItem> rewards;
    const bool loaded = loadRows(path, [&rewards](const XmlRow& row) {
        rewards.push_back({row.integer("id"), row.integer("type"), row.integer("count")});
    });
    if (loaded)
        m_rewards = std::move(rewards);
    return loaded;
}
