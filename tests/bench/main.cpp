// Runs the benchmarks and prints for each figure "ok", "short" (of its goal) or "none" (not measured), its
// value and its goal. Reaching the goal in one of several rounds is enough: other work on the machine can
// spoil a round.
#include <algorithm>
#include <atomic>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <new>
#include <string>
#include <vector>

#include "Classes/app/GameWindow.h"
#include "Classes/core/ResourceFolders.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "share/include/AllTables.h"
#include "tests/bench/figures.h"

namespace {

// Counts allocations, collects benchmark times and judges the registered figures by them. Static
// initializers in the benchmark files fill figures() before main starts. Then main loads the
// tables and runs rounds: first the Reporter writes times into times(), then the figures read them
// through seconds. Both the shortest times and the best values are kept from round to round, and
// the exit code tells whether all goals were reached.
std::atomic<long> allocated = 0;

constexpr int kRounds = 5;

// NaN in best means not measured. Comparisons with NaN are false, so such a figure isn't kept for
// either kind of goal.
struct Figure {
    std::string name;
    Goal kind;
    double goal;
    std::function<double()> measure;
    double best = std::nan("");

    bool isMeasured() const { return !std::isnan(best); }
    bool isKept() const { return kind == Goal::atMost ? best <= goal : best >= goal; }
    // A NaN from measure can't replace an earlier value. With an upper goal of 5, the values 7, 6
    // and 8 leave best at 6.
    void measureAgain() {
        const double value = measure();
        if (!isMeasured() || (kind == Goal::atMost ? value < best : value > best))
            best = value;
    }
};
// Created at the first call, because other files register figures during static initialization,
// whose order across files isn't fixed.
std::vector<Figure>& figures() {
    static std::vector<Figure> list;
    return list;
}
std::map<std::string, double>& times() {
    static std::map<std::string, double> byName;
    return byName;
}

class Reporter : public benchmark::BenchmarkReporter {
public:
    bool ReportContext(const Context&) override { return true; }
    void ReportRuns(const std::vector<Run>& runs) override {
        for (const Run& run : runs) {
            if (run.run_type != Run::RT_Iteration)
                continue;  // a summary of several measurements
            // The reported time is in the unit of the run: 4 ms divided by 1000 gives 0.004 s.
            const double time = run.GetAdjustedRealTime() / benchmark::GetTimeUnitMultiplier(run.time_unit);
            // The function name lacks the suffixes for minimum time and repetitions, so
            // seconds("cards") finds it.
            double& best = times().try_emplace(run.run_name.function_name, time).first->second;
            best = std::min(best, time);
        }
    }
};

}  // namespace

void* operator new(std::size_t size) {
    allocated.fetch_add(1, std::memory_order_relaxed);
    if (void* memory = std::malloc(size))
        return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept {
    std::free(memory);
}
void operator delete(void* memory, std::size_t) noexcept {
    std::free(memory);
}

long allocations() {
    return allocated;
}
double seconds(const std::string& benchmark) {
    const auto found = times().find(benchmark);
    return found == times().end() ? std::nan("") : found->second;
}
void figure(const std::string& name, Goal kind, double goal, std::function<double()> measure) {
    figures().push_back({.name = name, .kind = kind, .goal = goal, .measure = std::move(measure)});
}

int main(int argc, char** argv) {
    engine::setLogLevel(engine::LogLevel::error);
    setGameFolders();
    engine::setSearchPaths({std::begin(kResourceFolders), std::end(kResourceFolders)});
    loadAllTables();
    // Interleaves the benchmarks, so that other work on the machine slows all of them by about the same
    // factor.
    std::string takeTurns = "--benchmark_enable_random_interleaving=true";
    // The added flag stands before those of the command line, so that a later one can override it.
    std::vector<char*> arguments(argv, argv + argc);
    arguments.insert(arguments.begin() + 1, takeTurns.data());
    argc = static_cast<int>(arguments.size());
    benchmark::Initialize(&argc, arguments.data());
    Reporter reporter;
    // A figure whose benchmark was filtered out asks for no further rounds.
    const auto isShort = [](const Figure& figure) { return figure.isMeasured() && !figure.isKept(); };
    int round = 0;
    do {
        benchmark::RunSpecifiedBenchmarks(&reporter);
        for (Figure& figure : figures())
            if (!figure.isKept())
                figure.measureAgain();
    } while (++round < kRounds && std::ranges::any_of(figures(), isShort));
    for (const Figure& figure : figures())
        std::printf("%-5s %-52s %10.3f (goal %s %g)\n",
                    !figure.isMeasured() ? "none"
                    : figure.isKept()    ? "ok"
                                         : "short",
                    figure.name.c_str(), figure.best, figure.kind == Goal::atMost ? "at most" : "at least",
                    figure.goal);
    std::fflush(stdout);
    // Skips static destructors and may not flush stdio, hence the flush above. An unmeasured
    // figure also gives 1.
    std::_Exit(std::ranges::all_of(figures(), &Figure::isKept) ? 0 : 1);
}
