// The battles against the computer that the page of explorers nearby may offer.
#pragma once

#include <string>
#include <vector>

class LbsConfig {
public:
    bool LoadLbsConfig(const std::string& path);
    // Draws two entries of the pool, or fewer if the pool is smaller.
    std::vector<int> GetRandomLBSBID() const;

private:
    std::vector<int> m_pool;
};

// Part of the fixed interface, though the game doesn't call them: `LoadLbsConfig`, `GetRandomLBSBID`.
