// Measures how long it takes to list the cards of a player who has 2,000 cards.
#include "Classes/core/CardLists.h"
#include "Classes/core/PlayerState.h"
#include "share/include/CardConfig.h"
#include "share/include/CardFormula.h"
#include "tests/bench/figures.h"

namespace {

// Lists a collection of 2,000 cards in three ways and wants each listing to fit into one frame at
// 60 frames a second, about 16.7 ms. Registration happens during static initialization; the
// benchmarks run later, when main has loaded the tables that holdCards needs.
constexpr double kFrame = 1000.0 / 60;

// Gives the player 2,000 cards of many kinds, at least half of them at their highest level.
void holdCards() {
    my_card_data_manager.Clean();
    // Scanned once, at the first call. The list must not be empty, since its size is a divisor
    // below.
    const std::vector<int> kinds = [] {
        std::vector<int> ids;
        for (int id = 100'000; id < 300'000; ++id)
            if (CardConfig::GetInstance()->FindCardConfig(id))
                ids.push_back(id);
        return ids;
    }();
    for (std::uint32_t id = 1; id <= 2000; ++id) {
        // The factor spreads neighbouring ids over the whole list of kinds, the same way in each
        // run.
        const int kind = kinds[id * 7919 % kinds.size()],
                  quality = CardConfig::GetInstance()->getCardQuality(kind);
        const int highest = compute_card_max_level(quality, 1);
        // With a highest level of 20, card 21 gets level 1 + 21 % 20 = 2, and card 22 gets 20.
        my_card_data_manager.AddByID(id, CardData{.id = id,
                                                  .configId = static_cast<std::uint32_t>(kind),
                                                  .quality = static_cast<std::uint32_t>(quality),
                                                  .star = 1,
                                                  .level = id % 2 ? 1u + id % highest : highest,
                                                  .skills = {{}, {}}});
    }
    g_my_player_info.gold = 100'000'000;
}

const bool registered = [] {
    const auto add = [](const char* name, auto list) {
        benchmark::RegisterBenchmark(name,
                                     [list](benchmark::State& state) {
                                         // Stays outside the timed loop, so filling the collection
                                         // isn't measured.
                                         holdCards();
                                         // Using the size keeps the compiler from dropping the
                                         // call.
                                         for (auto _ : state)
                                             benchmark::DoNotOptimize(list().size());
                                     })
            ->Unit(benchmark::kMillisecond)
            ->MinTime(0.2)
            ->Repetitions(3);
    };
    add("cards", [] { return GetHeroSortedAllID(true, true); });
    add("cards_to_sell", GetSellableAllID);
    add("cards_to_evolve", [] { return GetHeroSortedAllIDForEvolution(true); });
    figure("2,000 cards listed, ms", Goal::atMost, kFrame, [] { return seconds("cards") * 1000; });
    figure("2,000 cards listed for sale, ms", Goal::atMost, kFrame,
           [] { return seconds("cards_to_sell") * 1000; });
    figure("2,000 cards listed for evolution, ms", Goal::atMost, kFrame,
           [] { return seconds("cards_to_evolve") * 1000; });
    return true;
}();

}  // namespace
