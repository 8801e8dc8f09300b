// A figure is a measured value, or the ratio of two, with the goal that it must keep.
#pragma once

#include <benchmark/benchmark.h>

#include <functional>
#include <string>

// Everything that was allocated in this process so far.
long allocations();

enum class Goal { atMost, atLeast };

// `measure` is asked after all benchmarks have run; `seconds` answers what one of them took a round.
void figure(const std::string& name, Goal kind, double goal, std::function<double()> measure);
double seconds(const std::string& benchmark);
inline void ratio(const std::string& name, const std::string& ours, const std::string& rival, Goal kind,
                  double goal) {
    figure(name, kind, goal, [=] { return seconds(ours) / seconds(rival); });
}
