// The player's heroes: looking at them and working on them.
#include "Classes/core/Rewards.h"
#include "Classes/core/state/CardState.h"
#include "Classes/core/state/DetailState.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

void manyCards() {
    becomeSamplePlayer();
    myCardsState().page = 1;
    for (std::uint32_t id = 8; id <= 60; ++id) {
        const std::uint32_t kind = my_card_data_manager.GetByID(1 + id % 7)->configId;
        my_card_data_manager.AddByID(id, sampleCard(id, kind, 1 + id % 30, 1 + id % 3));
    }
}

// A card in full: the player's own, one he has never met, one that can be put together.
void detailsOf(CardDetailState state) {
    becomeSamplePlayer();
    state.returnScene = SCENE_MY_CARDS;
    state.exchangeMode = true;
    cardDetailState() = state;
}

void noCards() {
    becomeSamplePlayer(0);
    my_card_data_manager.Clean();
}

const Pictures kLists{"cardlists",
                      {{"sell", SCENE_SELL_CARDS, manyCards},
                       {"sell_none", SCENE_SELL_CARDS, noCards},
                       {"decompose", SCENE_DECOMPOSE, manyCards},
                       {"decompose_none", SCENE_DECOMPOSE, noCards},
                       {"evolve", SCENE_EVOLUTION_CARDS, manyCards},
                       {"evolve_none", SCENE_EVOLUTION_CARDS, noCards},
                       {"transform", SCENE_TRANSFORM_SELECT, manyCards},
                       {"transform_none", SCENE_TRANSFORM_SELECT, noCards}}};

const Pictures kCards{
    "cards",
    {{"list", SCENE_MY_CARDS, manyCards},
     {"list_one", SCENE_MY_CARDS, [] { becomeSamplePlayer(1); }},
     {"list_none", SCENE_MY_CARDS, noCards},
     {"detail", SCENE_CARD_INFO,
      [] { detailsOf({.configId = 153048, .cardId = 1, .enterMode = ENTER_MODE_MY_CARD}); }},
     {"detail_unknown", SCENE_CARD_INFO,
      [] { detailsOf({.configId = 141050, .enterMode = ENTER_MODE_CARD_TYPE}); }},
     {"detail_star", SCENE_CARD_INFO,
      [] { detailsOf({.configId = 152036, .cardId = 3, .enterMode = ENTER_MODE_MY_CARD, .star = 2}); }},
     {"detail_fragments", SCENE_CARD_INFO, [] {
          detailsOf({.configId = 143034});
          ActiveCard(143034);
          my_item_data_manager.AddByID(143034, ItemData{.itemId = 143034, .count = 7});
          my_item_data_manager.AddByID(40, ItemData{.itemId = 40, .count = 250});
      }}}};

}  // namespace
