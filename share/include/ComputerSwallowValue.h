// What a piece of equipment gives when another one swallows it, and what the swallowing costs.
#pragma once

#include <cstdint>

#include "share/include/EquipConfig.h"
#include "share/include/Numbers.h"

namespace ComputerSwallowValue {

// The piece's base experience times its level.
inline int getEvolveExp(std::uint32_t configId, std::uint32_t experience) {
    const EquipConfig& equips = *EquipConfig::GetInstance();
    const int id = static_cast<int>(configId);
    return toInt(static_cast<long long>(equips.GetEvolveExpBase(id)) *
                 equips.GetLevel(toInt(static_cast<long long>(experience)), id));
}

// Gold for feeding `count` pieces to a piece of this kind and level.
inline int getCost(std::uint32_t configId, std::uint32_t level, std::uint32_t count) {
    const int base = EquipConfig::GetInstance()->GetEvolveCostBase(static_cast<int>(configId));
    return toInt(static_cast<long long>(base) * level * count);
}

}  // namespace ComputerSwallowValue
