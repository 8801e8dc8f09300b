// Rewards that a player has earned but not taken in time are sent by letter. A later request for such
// a reward is refused with this number: as the answer's `result`, or as the `rewardKind` of a task.
#pragma once

#include <cstdint>

inline constexpr std::uint32_t kSentByLetter = 100;
