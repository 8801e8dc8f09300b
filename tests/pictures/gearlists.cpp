// Lists of equipment.
#include "Classes/core/state/EquipmentState.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

void manyPieces() {
    becomeSamplePlayer();
    giveSampleGear();
    equipSellState() = {.selected = {20, 21, 25}};
}

void noPieces() {
    becomeSamplePlayer();
    giveSampleGear(0);
}

// Prepares the choice of gear for the second member's first slot, which already has a piece.
void dressing() {
    manyPieces();
    equipmentState() = {.heroId = g_team_manager.getNowTeam()->members[1].cardId};
}

const Pictures kGear{"gearlists",
                     {{"bag", SCENE_EQUIP_BAG, manyPieces},
                      {"bag_empty", SCENE_EQUIP_BAG, noPieces},
                      {"sell", SCENE_EQUIP_SELL, manyPieces},
                      {"sell_empty", SCENE_EQUIP_SELL, noPieces},
                      {"wear", SCENE_EQUIP_RELOAD, dressing},
                      {"wear_nothing", SCENE_EQUIP_RELOAD, noPieces}}};

}  // namespace
