// The sounds that go with battle animations ("perform.xml").
#pragma once

#include <map>
#include <string>

#include "share/include/TableSet.h"

struct PerformConfig {
    int animation = 0;
    int sound = 0;
};

class PerformConfigManager : public Table<PerformConfigManager> {
public:
    bool LoadConfig(const std::string& path);
    const PerformConfig* FindConfigByAnimationID(int animation) const;
    int GetSoundIdByAnimationID(int animation) const;  // 0 if the animation has no sound

private:
    std::map<int, PerformConfig> m_byAnimation;
};
