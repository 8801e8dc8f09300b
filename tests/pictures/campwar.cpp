// The camp war: its gate, the towers, the rules.
#include "Classes/core/state/CampWarState.h"
#include "Classes/net/records/PvpMessages.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// Shows the camp war's gate, towers and rules in fixed states. The setup puts the sample player in
// place and drops both camp war records, so nothing left by another picture can show up. The gate
// and the towers then get their data as replies handed to the listening screen through its
// observer callbacks, while the rules need no reply. Tower replies all start from one sample war,
// and each variant changes the fields it is about.
void begin() {
    becomeSamplePlayer();
    g_ancient_ruins_info = nullptr;
    g_ancient_battle_info = nullptr;
}

std::function<void()> tellGate(AncientRuinsInitCamp war) {
    // Holds its own copy of the reply, because it runs after the table below has been built. Being
    // mutable keeps that copy non-const for the callback.
    return [war]() mutable {
        hear([&war](IEventObserver& screen) { screen.OnReqAncientPlayerInfoCallback(war); });
    };
}

AncientRuinsBattleInfo sampleWar() {
    return {.aurelLives = {10'000, 4567, 820},
            .noxenLives = {7200, 9999, 0},
            .endSeconds = 3725,
            .camp = 0,
            .fullLife = 10'000,
            .aurelKills = 128,
            .aurelGlory = 3400,
            .noxenKills = 96,
            .noxenGlory = 2810};
}

void tell(AncientRuinsBattleInfo war) {
    hear([&war](IEventObserver& screen) { screen.OnReqAncientBattleInfoCallback(war); });
}

void tellDeath() {
    AncientRuinsBattleInfo war = sampleWar();
    war.reviveSeconds = 58;
    war.camp = 1;
    war.aurelLives = {1'284'060, 0, 0};
    war.noxenLives = {1'284'060, 0, 12'000};
    // Has to grow with the lives: 1,284,060 of 1,300,000 is nearly 99 percent and 12,000 is under
    // 1 percent, while against the sample's 10,000 they would exceed a full life.
    war.fullLife = 1'300'000;
    war.aurelKills = war.noxenGlory = 1'284'060;
    tell(war);
}

std::function<void()> tellEnd(bool won) {
    return [won] {
        AncientRuinsBattleInfo war = sampleWar();
        war.state = 2;
        war.endSeconds = 0;
        war.won = won;
        // A loss trades the lives of the two camps, leaving aurel, the player's camp 0, with 7200,
        // 9999 and 0. Kills and glory stay as in the sample.
        if (!won)
            std::swap(war.aurelLives, war.noxenLives);
        tell(war);
    };
}

const Pictures kCampWar{
    "campwar",
    {{"gate", SCENE_CAMP_WAR_ENTRANCE, begin, 1, tellGate({.mayJoin = 1, .camp = 2, .secondsToStart = 8040})},
     {"gate_joined", SCENE_CAMP_WAR_ENTRANCE, begin, 1, tellGate({.camp = 1, .secondsToStart = 8040})},
     {"gate_late", SCENE_CAMP_WAR_ENTRANCE, begin, 1, tellGate({.mayJoin = 1, .camp = 2})},
     {"gate_aurel", SCENE_CAMP_WAR_ENTRANCE, begin, 1, tellGate({.camp = 0})},
     {"gate_noxen", SCENE_CAMP_WAR_ENTRANCE, begin, 1, tellGate({.camp = 1})},
     {"towers", SCENE_CAMP_WAR, begin, 1, [] { tell(sampleWar()); }},
     {"towers_dead", SCENE_CAMP_WAR, begin, 1, tellDeath},
     {"over", SCENE_CAMP_WAR, begin, 1, tellEnd(true)},
     {"lost", SCENE_CAMP_WAR, begin, 1, tellEnd(false)},
     {"rules", SCENE_CAMP_WAR_RULES, begin}}};

}  // namespace
