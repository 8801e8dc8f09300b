// The player's heroes: looking at them and working on them.
#include "Classes/core/state/CardState.h"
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

const Pictures kCards{"cards",
                      {{"list", SCENE_MY_CARDS, manyCards},
                       {"list_one", SCENE_MY_CARDS, [] { becomeSamplePlayer(1); }},
                       {"list_none", SCENE_MY_CARDS, [] {
                            becomeSamplePlayer(0);
                            my_card_data_manager.Clean();
                        }}}};

}  // namespace
