// Rewards that were earned and not taken in time come by letter. Whoever asks for one after that is refused
// with this number: as the result, or where a task's reward has its kind.
#pragma once

#include <cstdint>

inline constexpr std::uint32_t kSentByLetter = 100;
