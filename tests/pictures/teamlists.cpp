// The choice of heroes for a team.
#include "Classes/core/state/EquipmentState.h"
#include "Classes/ui/ArmyChangeController.h"
#include "engine/director.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// Shows the choice of a leader or a member from a bag with many heroes of the same kinds, and the
// box of team types. withTwins adds cards 8 to 24 modelled on cards 1 to 7, so card 8 repeats the
// kind of card 2.
void withTwins() {
    becomeSamplePlayer();
    for (std::uint32_t id = 8; id <= 24; ++id)
        my_card_data_manager.AddByID(
            id, sampleCard(id, my_card_data_manager.GetByID(1 + id % 7)->configId, 1 + id, 1 + id % 3));
    equipmentState() = {.heroId = g_team_manager.getNowTeam()->members[2].cardId};
}

void teamTypes() {
    becomeSamplePlayer();
    // The home scene must be running already; the 100 puts the box above its other children.
    director().runningScene()->addChild(create<ArmyChangeController>([] {}), 100);
}

const Pictures kTeams{"teamlists",
                      {{"leader", SCENE_TEAM_LEADER, withTwins},
                       {"member", SCENE_TEAM_MEMBER, withTwins},
                       {"types", SCENE_HOME, [] { becomeSamplePlayer(); }, 1, teamTypes}}};

}  // namespace
