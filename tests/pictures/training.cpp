// Training heroes.
#include "Classes/core/state/CardState.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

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
