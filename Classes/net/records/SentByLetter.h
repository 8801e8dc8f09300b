// Rewards that a player has earned but not taken in time are sent by letter. A request that comes after that
// is refused with this number: as its `result`, or as the `rewardKind` of a task.
#pragma once

#include <cstdint>

inline constexpr std::uint32_t kSentByLetter = 100;
