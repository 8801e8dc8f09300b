// Training heroes.
#include "Classes/core/state/CardState.h"
#include "Classes/net/records/CardMessages.h"
#include "Classes/screens/cards/CardTrainLayer.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"
#include "tests/support/sight.h"

namespace {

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
                               TrainCardResult reply{.request = {.cardId = 2, .trainType = 1, .trainSlot = 1},
                                                     .gold = 126'000,
                                                     .gems = 2650,
                                                     .card = *my_card_data_manager.GetByID(2),
                                                     .itemId = 21,
                                                     .itemCount = 11};
                               ++reply.card.trainLevel1;
                               sight::find<CardTrainLayer>()->OnTrainCardCallback(reply);
                           }},
                          {"poor", SCENE_CARD_TRAIN,
                           [] {
                               trainee(28, 27, 40);
                               holdItems({{21, 0}, {22, 1}});
                               g_my_player_info.gold = 90;
                           }},
                          {"none", SCENE_CARD_TRAIN, [] {
                               becomeSamplePlayer(0);
                               my_card_data_manager.Clean();
                           }}}};

}  // namespace
