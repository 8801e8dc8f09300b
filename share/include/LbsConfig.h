// The battles that players near each other may meet. Only the server draws from them.
#pragma once

#include <string>
#include <vector>

class LbsConfig {
public:
    bool LoadLbsConfig(const std::string& path);
    // Two battles from different places of the pool; fewer if the pool is smaller.
    std::vector<int> GetRandomLBSBID() const;

private:
    std::vector<int> m_pool;
};

// Part of the fixed interface, though nothing here calls them: `LoadLbsConfig`, `GetRandomLBSBID`.
