// Training heroes.
#include "Classes/core/state/CardState.h"
#include "Classes/net/records/CardMessages.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// Prepares the states in which the page for training a hero is pictured. The function sets three
// training levels of hero 2, selects him and gives the player training items; the table pairs the
// name of a picture with a scene and a function that builds its state. The second function of
// "done" then lets the open screen hear a server reply. Lines after a call of trainee override
// what it has set.
void trainee(std::uint32_t life, std::uint32_t attack, std::uint32_t magic) {
    becomeSamplePlayer();
    CardData& card = *my_card_data_manager.GetByID(2);
    card.trainLevel1 = life;
    card.trainLevel2 = attack;
    card.trainLevel3 = magic;
    trainState().selectCardId = card.id;
    holdItems({{21, 12}, {22, 1}, {23, 120}});
}

const Pictures kTraining{"train",
                         {{"usual", SCENE_CARD_TRAIN, [] { trainee(12, 9, 2); }},
                          {"done", SCENE_CARD_TRAIN, [] { trainee(12, 9, 2); }, 1,
                           [] {
                               // The result of one training: trainee gave 12 of item 21 and level
                               // 12, so the reply tells of 11 left and, after the increment below,
                               // level 13. Its card is a copy; the player's own still has 12 when
                               // the screen hears of it.
                               TrainCardResult reply{.request = {.cardId = 2, .trainType = 1, .trainSlot = 1},
                                                     .gold = 126'000,
                                                     .gems = 2650,
                                                     .card = *my_card_data_manager.GetByID(2),
                                                     .itemId = 21,
                                                     .itemCount = 11};
                               ++reply.card.trainLevel1;
                               hear([&reply](IEventObserver& screen) { screen.OnTrainCardCallback(reply); });
                           }},
                          {"poor", SCENE_CARD_TRAIN,
                           [] {
                               trainee(28, 27, 40);
                               // Must follow trainee, whose count of 12 for item 21 would
                               // otherwise stand.
                               holdItems({{21, 0}, {22, 1}});
                               g_my_player_info.gold = 90;
                           }},
                          // The last hero of a full bag, trained to the highest level.
                          {"extreme", SCENE_CARD_TRAIN,
                           [] {
                               trainee(1, 1, 1);
                               // Adds 291 heroes, with the ids 10 to 300.
                               for (std::uint32_t id = 10; id <= 300; ++id)
                                   my_card_data_manager.AddByID(id, sampleCard(id, 141047, 120, 3));
                               CardData& last = *my_card_data_manager.GetByID(300);
                               last.trainLevel1 = last.trainLevel2 = last.trainLevel3 = 120;
                               trainState().selectCardId = last.id;
                               holdItems({{21, 99'999}, {22, 0}, {23, 1200}});
                               // Just below 2,147,483,647, the limit of a signed 32-bit number.
                               g_my_player_info.gold = 2'147'000'000;
                           }},
                          {"none", SCENE_CARD_TRAIN, [] {
                               becomeSamplePlayer(0);
                               my_card_data_manager.Clean();
                           }}}};

}  // namespace
