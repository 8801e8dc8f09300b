// Registers figures: a figure is a measured value, or the ratio of two, with the goal that it must reach.
#pragma once

#include <benchmark/benchmark.h>

#include <functional>
#include <string>

// The number of allocations with `new` in this process so far.
long allocations();

enum class Goal { atMost, atLeast };

// After each round of benchmarks, `measure` is called if the goal hasn't been reached yet. `seconds` returns
// the best time for one iteration of a benchmark; NaN if the benchmark hasn't run.
void figure(const std::string& name, Goal kind, double goal, std::function<double()> measure);
double seconds(const std::string& benchmark);
inline void ratio(const std::string& name, const std::string& ours, const std::string& rival, Goal kind,
                  double goal) {
    figure(name, kind, goal, [=] { return seconds(ours) / seconds(rival); });
}
