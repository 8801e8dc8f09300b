// Random numbers from one generator per thread; `seedRandom` makes the calling thread's numbers repeatable.
#pragma once

#include <cstdint>

namespace engine {

void seedRandom(std::uint64_t seed);

// A whole number from `low` to `high`, both included. `high` below `low` gives `low`.
std::int64_t randomInteger(std::int64_t low, std::int64_t high);

// A number from 0 (included) to 1 (excluded).
double randomReal();

}  // namespace engine
