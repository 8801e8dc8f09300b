// The formation page, opened for a stage, the arena or the camp war, or only to save the formation.
#include "Classes/battle/Battle.h"
#include "Classes/core/state/CampWarState.h"
#include "Classes/core/state/FormationState.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/net/records/SocialRecords.h"
#include "tests/support/fingers.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// Shows the formation page as opened from a stage, the arena, the camp war or the army page. One
// setup makes the player and the teams, notes where the page was opened from, and clears the
// helper and the camp war record. The stage and camp war setups run it first and then put back the
// one record they need. Some states finish by pressing the start button.
void prepare(SCENE_ID from, unsigned members = 5, int mode = 0) {
    becomeSamplePlayer(members);
    // Saves a copy of the stage team as the arena team too, so both pages show the same heroes.
    // The sample player must be in place first, as the team is taken from it.
    OneTeam team = *g_team_manager.getTeamByType(TEAM_PVE);
    team.teamType = TEAM_PVP;
    g_team_manager.setOneTeam(team);
    formationState() = {.previous_scene = from, .embattle_mode = mode};
    g_battle_friend = {};
    g_ancient_battle_info = nullptr;
    // Set for every state, yet only "shield" goes on to press start from the arena, where it
    // matters.
    g_protectSheild = 5049;
}

void withHelper(const char* name, std::uint32_t bonus) {
    prepare(SCENE_PVE_BATTLE);
    // Comes after prepare, which clears the helper.
    g_battle_friend = {.playerId = 7,
                       .name = name,
                       .leaderCard = sampleCard(70, 152036, 31, 3),
                       .bonusKind = 2,
                       .bonusValue = bonus};
}

void campWar() {
    prepare(SCENE_CAMP_WAR);
    // Replaces the null left by prepare. The camp war brings its own team, here a copy of the
    // stage team.
    g_ancient_battle_info = std::make_unique<AncientRuinsBattleInfo>(AncientRuinsBattleInfo{
        .inARow = 12, .glory = 3400, .team = *g_team_manager.getTeamByType(TEAM_PVE), .power = 12'055});
}

void start() {
    // The button is pressed by its place on the screen, so this point has to move along with the
    // layout.
    fingers::tap(engine::Point{320, 76});
}

const Pictures kFormation{
    "formation",
    {{"stage", SCENE_FORMATION, [] { withHelper("Windrunner", 120); }},
     {"long_name", SCENE_FORMATION, [] { withHelper("Night Queen of Emberhold", 12'500); }},
     {"arena", SCENE_FORMATION, [] { prepare(SCENE_PVP_BATTLE, 3); }},
     {"shield", SCENE_FORMATION, [] { prepare(SCENE_PVP_BATTLE, 3); }, 1, start},
     {"camp_war", SCENE_FORMATION, campWar},
     {"camp_war_doors", SCENE_FORMATION, campWar, 1, start},
     {"save", SCENE_FORMATION, [] { prepare(SCENE_EQUIP_ARMY, 1, 1); }}}};

}  // namespace
