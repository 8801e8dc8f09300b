// Random numbers.
#include "engine/base/random.h"

#include <random>

namespace engine {
namespace {

// Keeps one generator per thread, seeded from `std::random_device` on first use, from which the
// functions below draw.
std::mt19937_64& generator() {
    thread_local std::mt19937_64 generator{std::random_device{}()};
    return generator;
}

}  // namespace

void seedRandom(std::uint64_t seed) {
    generator().seed(seed);
}

std::int64_t randomInteger(std::int64_t low, std::int64_t high) {
    if (high <= low)
        return low;
    return std::uniform_int_distribution<std::int64_t>(low, high)(generator());
}

double randomReal() {
    // The top 53 bits, times 2^-53, fit a double exactly and stay below 1.
    return static_cast<double>(generator()() >> 11) * 0x1.0p-53;
}

}  // namespace engine
