// Feeding cards to a hero.
#include "Classes/core/GameSceneManager.h"
#include "Classes/core/state/CardState.h"
#include "Classes/net/records/CardMessages.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// Gives the player cards to feed, chooses some for hero 2 and shows the feeding and the choice of
// cards. withFodder installs the sample player, adds the monsters and fills strengthenState, which
// both scenes work from; changes for a single picture come after it. eats plays the reply to a
// feeding and fits that selection: the same hero grows and the same three cards are consumed.
constexpr std::uint32_t kMonsters[] = {211011, 222051, 213098};

void withFodder(std::uint32_t monsters) {
    becomeSamplePlayer();
    // Ids start at 20. Card 20 gets the third monster, as 20 % 3 is 2, and the value 21; card 25
    // starts again at 1. At least three monsters are needed, because 20, 21 and 22 are selected
    // below.
    for (std::uint32_t id = 20; id < 20 + monsters; ++id)
        my_card_data_manager.AddByID(id, sampleCard(id, kMonsters[id % 3], 1 + id % 25));
    strengthenState() = {.selectCardId = 2, .materials = {20, 21, 22}};
}

void eats() {
    StrengthenResult reply{
        .success = 1, .card = sampleCard(2, 141047, 32, 3), .consumedCardIds = {20, 21, 22}, .gold = 121'680};
    hear([&reply](IEventObserver& screen) { screen.OnStrengResultCallback(reply); });
}

void noCards() {
    becomeSamplePlayer(0);
    my_card_data_manager.Clean();
    // Clears the selection as well, since its ids would name cards that are gone.
    strengthenState() = {};
}

const Pictures kStrengthen{"strengthen",
                           {{"usual", SCENE_STRENGTHEN, [] { withFodder(12); }},
                            {"rises", SCENE_STRENGTHEN,
                             [] {
                                 withFodder(12);
                                 // Id 2 is the hero that withFodder selected. This has to follow
                                 // it, because withFodder installs the sample player.
                                 my_card_data_manager.AddByID(2, sampleCard(2, 141047, 9, 3));
                             }},
                            {"poor", SCENE_STRENGTHEN,
                             [] {
                                 withFodder(3);
                                 g_my_player_info.gold = 90;
                             }},
                            {"top", SCENE_STRENGTHEN,
                             [] {
                                 withFodder(3);
                                 my_card_data_manager.AddByID(2, sampleCard(2, 141047, 65, 3));
                             }},
                            {"flight", SCENE_STRENGTHEN, [] { withFodder(12); }, 1, eats},
                            {"grown", SCENE_NONE,
                             [] {
                                 withFodder(12);
                                 JumpScene(SCENE_STRENGTHEN);
                                 // The scene gets a frame to start before the reply arrives. The
                                 // entry's time of 4 then runs after the feeding, whereas "flight"
                                 // feeds as its last action.
                                 engine::director().frame(0.1);
                                 eats();
                             },
                             4},
                            {"none", SCENE_STRENGTHEN, noCards},
                            {"choose", SCENE_SWALLOW_CARDS, [] { withFodder(40); }},
                            {"choose_full", SCENE_SWALLOW_CARDS,
                             [] {
                                 withFodder(40);
                                 // Five cards are chosen instead of three; the 40 monsters have
                                 // ids 20 to 59, so these exist.
                                 strengthenState().materials = {20, 21, 22, 23, 24};
                             }},
                            {"choose_none", SCENE_SWALLOW_CARDS, noCards}}};

}  // namespace
