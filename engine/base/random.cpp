// Random numbers.
#include "engine/base/random.h"

#include <random>

namespace engine {
namespace {

std::mt19937_64& row() {
    thread_local std::mt19937_64 generator{std::random_device{}()};
    return generator;
}

}  // namespace

void seedRandom(std::uint64_t seed) {
    row().seed(seed);
}

std::int64_t randomInteger(std::int64_t low, std::int64_t high) {
    if (high <= low)
        return low;
    return std::uniform_int_distribution<std::int64_t>(low, high)(row());
}

double randomReal() {
    return static_cast<double>(row()() >> 11) * 0x1.0p-53;
}

}  // namespace engine
