// Measures the frames of a battle, nine against nine, at the highest speed.
#include <chrono>

#include "Classes/battle/Battle.h"
#include "Classes/battle/BattlePlayer.h"
#include "Classes/core/names.h"
#include "tests/bench/figures.h"
#include "tests/bench/pixelless.h"
#include "tests/bench/sample_battle.h"
#include "tests/support/battle_field.h"

namespace {

// Plays one sample battle on a stage without pixels and sums up its frames. Each figure plays the
// battle again and takes one value from the result: the highest number of draw calls, a near-worst
// frame time, or the mean number of allocations.
struct Busiest {
    double drawCalls = 0, milliseconds = 0, allocations = 0;
};

Busiest playBattle() {
    PixellessStage stage;
    const BattleProgress record = sampleBattle();
    EndBattle(record);
    auto layer = create<BattleLayer>();
    auto scene = create<Scene>();
    scene->addChild(layer);
    director().run(scene);
    director().frame(0);
    takePlaces(*layer, record);
    BattlePlayer player(nullptr);
    player.Play(record, layer);
    director().setTimeScale(3);
    Busiest busiest;
    std::vector<double> times;
    long allocated = 0;
    // At 60 frames a second, 20 seconds of frames; at three times the speed they cover a minute of
    // battle.
    constexpr int kFrames = 60 * 20;
    for (int frame = 0; frame < kFrames; ++frame) {
        const long before = allocations();
        const auto start = std::chrono::steady_clock::now();
        director().frame(1.0 / 60);
        times.push_back(
            std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
        allocated += allocations() - before;
        busiest.drawCalls =
            std::max(busiest.drawCalls, static_cast<double>(stage.canvas.counters().drawCalls));
    }
    std::ranges::sort(times);
    // Of 1,200 sorted times, the one at index 1188: the 11 slowest frames are left out, so a
    // single hiccup doesn't decide the figure.
    busiest.milliseconds = times[times.size() * 99 / 100];
    busiest.allocations = static_cast<double>(allocated) / kFrames;
    return busiest;
}

// The initialiser registers the figures while the program starts.
const bool registered = [] {
    figure("a battle: most draw calls a frame", Goal::atMost, 60, [] { return playBattle().drawCalls; });
    figure("a battle: a busy frame without its pixels, ms", Goal::atMost, 100.0 / 60,
           [] { return playBattle().milliseconds; });
    figure("a battle: allocations a frame", Goal::atMost, 100, [] { return playBattle().allocations; });
    return true;
}();

}  // namespace
