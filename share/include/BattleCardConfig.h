// The attributes of a battle card by its type and level, for a game server.
#pragma once

#include <cstdint>
#include <string>
#include <unordered_map>

#include "share/include/CardConfig.h"

inline std::int64_t BuildKey(std::int32_t type, std::int32_t level) {
    return (std::int64_t{type} << 32) | std::int64_t{level};
}

class BattleCardConfig {
public:
    bool LoadBattleCardConfig(const std::string& path);
    const S_CardAttribute* FindBattleCardConfig(int type, int level) const;  // null when absent

private:
    std::unordered_map<std::int64_t, S_CardAttribute> m_cards;
};

// Part of the fixed interface, though the game doesn't call them: `LoadBattleCardConfig`,
// `FindBattleCardConfig`.
