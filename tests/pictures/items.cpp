// The details of an item.
#include "Classes/core/state/DetailState.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// Makes the preparing function for one item's detail page; the id is captured by value because the
// function runs only when the picture run reaches its state, long after item has returned.
std::function<void()> item(int id) {
    return [id] {
        becomeSamplePlayer();
        itemDetailState() = {.itemId = id};
    };
}

const Pictures kItems{"items",
                      {{"usual", SCENE_ITEM_DETAIL, item(11)},
                       {"material", SCENE_ITEM_DETAIL, item(55)},
                       {"relic", SCENE_ITEM_DETAIL, item(216)},
                       {"any_fragment", SCENE_ITEM_DETAIL, item(40)},
                       {"fragment", SCENE_ITEM_DETAIL, item(121033)},
                       {"unknown", SCENE_ITEM_DETAIL, item(987654)}}};

}  // namespace
