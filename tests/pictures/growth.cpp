// Evolving heroes, and "Trade": two heroes exchange what they have learned.
#include "Classes/core/GameSceneManager.h"
#include "Classes/core/state/CardState.h"
#include "Classes/net/records/CardMessages.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// Prepares the evolution of a hero and the trade between two heroes. The preparing functions place
// cards, items and the selection in the global state; becomesOrange and haveTraded then play the
// server's part by handing a finished reply to the open screen. Such a reply is fixed, so it suits
// only the state whose cards it names.
constexpr std::uint32_t kHero = 70;

// Prepares a hero's evolution. `twins`: how many other heroes of his kind the player has; evolving
// may consume one.
void evolves(std::uint32_t kind, std::uint32_t level, std::uint32_t star, std::uint32_t twins, int stones) {
    // The hero gets id 70 and his twins the ids from 71 on. A twin's level equals his number, so
    // three twins would have levels 1, 2 and 3.
    becomeSamplePlayer();
    g_selected_evolution_id = kHero;
    my_card_data_manager.AddByID(kHero, sampleCard(kHero, kind, level, star));
    for (std::uint32_t id = 1; id <= twins; ++id)
        my_card_data_manager.AddByID(kHero + id, sampleCard(kHero + id, kind, id));
    holdItems({{11, stones}, {12, stones}, {13, stones}, {14, stones}, {15, stones}});
}

void becomesOrange() {
    // Matches evolves(141047, 65, 3, 2, 40): the hero becomes kind 151047 and the first twin, id
    // 71, is used up. A state that hears this reply therefore needs at least one twin.
    EvolveResult reply{.success = 1,
                       .card = sampleCard(kHero, 151047, 65),
                       .consumedCardIds = {kHero + 1},
                       .itemCounts = {{.itemId = 14, .count = 34}},
                       .gold = 38'400};
    hear([&reply](IEventObserver& screen) { screen.OnEvolutionResultCallback(reply); });
}

void haveTraded() {
    AckTranslateCardAttr reply{
        .gems = 2118, .hero1 = sampleCard(1, 153048, 28, 2), .hero2 = sampleCard(2, 141047, 29, 3)};
    hear([&reply](IEventObserver& screen) { screen.OnCardTransformCallback(reply); });
}

void trades(std::uint32_t first, std::uint32_t second) {
    becomeSamplePlayer();
    // Always trains cards 1 and 2, whichever heroes are chosen, so ids such as 0 or 99 are never
    // looked up here. Card 1 gets the levels 20, 3 and 9, card 2 gets 10, 6 and 9, which makes an
    // exchange visible in the first two.
    for (const std::uint32_t id : {1u, 2u}) {
        CardData& card = *my_card_data_manager.GetByID(id);
        card.exp += id * 300;
        card.trainLevel1 = 20 / id;
        card.trainLevel2 = 3 * id;
        card.trainLevel3 = 9;
    }
    transformState() = {.hero1Id = first, .hero2Id = second};
}

const Pictures kEvolving{
    "evolve",
    {{"usual", SCENE_EVOLUTION, [] { evolves(141047, 65, 3, 2, 40); }},
     {"star", SCENE_EVOLUTION, [] { evolves(121014, 30, 1, 0, 2); }},
     {"poor", SCENE_EVOLUTION,
      [] {
          evolves(152036, 71, 2, 0, 1);
          g_my_player_info.gold = 900;
      }},
     {"top", SCENE_EVOLUTION, [] { evolves(153048, 85, 3, 0, 40); }},
     {"nobody", SCENE_EVOLUTION, [] { evolves(0, 1, 1, 0, 40); }},
     {"flight", SCENE_EVOLUTION, [] { evolves(141047, 65, 3, 2, 40); }, 1, becomesOrange},
     {"done", SCENE_NONE,
      [] {
          // The reply arrives during preparation, so the full 3 seconds play after it. As an act,
          // like in "flight", it would be followed by only half a second. The state has no scene
          // id, so it opens the scene itself and plays a frame before the reply.
          evolves(141047, 65, 3, 2, 40);
          JumpScene(SCENE_EVOLUTION);
          director().frame(0.1);
          becomesOrange();
      },
      3}}};

const Pictures kTrading{"trade",
                        {{"usual", SCENE_TRANSFORM, [] { trades(1, 2); }},
                         {"one", SCENE_TRANSFORM, [] { trades(1, 0); }},
                         {"none", SCENE_TRANSFORM, [] { trades(0, 99); }},
                         {"poor", SCENE_TRANSFORM,
                          [] {
                              trades(1, 4);
                              g_my_player_info.gems = 12;
                          }},
                         {"flight", SCENE_TRANSFORM, [] { trades(1, 2); }, 1, haveTraded},
                         {"rules", SCENE_TRANSFORM_RULES, [] {}}}};

}  // namespace
