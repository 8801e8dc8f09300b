// The choice of a helper, and the world boss.
#include "Classes/core/state/FriendState.h"
#include "Classes/screens/pve/ContinueFightLayer.h"
#include "engine/director.h"
#include "tests/support/fingers.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// Fills the list of helpers with friends and travellers, and shows the world boss page with and
// without the layer for fighting on. The helpers are written to the shared state before their
// scene opens, while goOn adds its layer to the scene that is already running and so has to be an
// act. withBench gives the player enough cards to choose from in that layer.
void withHelpers(std::uint32_t friends, std::uint32_t travellers) {
    constexpr struct {
        const char* name;
        std::uint32_t card, level, exp, bonus;
    } kPeople[] = {{"Windrunner", 152036, 31, 90'000, 120},
                   {"\xE9\x9D\x92\xE9\xBE\x99\xE9\xAA\x91\xE5\xA3\xAB", 153048, 29, 60'000, 95},
                   {"Night Queen of Emberhold", 143034, 60, 900'000'000, 1250},
                   {"Marten", 141047, 22, 30'000, 60},
                   {"Acorn", 121014, 18, 12'000, 40}};
    becomeSamplePlayer();
    HelperState helpers{.is_returnIn = true};
    // The first ids become friends and the rest travellers, and the five people repeat. With 12
    // friends and 7 travellers, id 7 is a friend with the name and card of the third person, and
    // id 12 is the first traveller.
    for (std::uint32_t id = 0; id < friends + travellers; ++id) {
        const auto& one = kPeople[id % std::size(kPeople)];
        (id < friends ? helpers.m_friendList : helpers.m_randomList)
            .push_back({.playerId = 500 + id,
                        .exp = one.exp,
                        .name = one.name,
                        .leaderCard = sampleCard(900 + id, one.card, one.level, 1 + id % 3),
                        .bonusKind = 1 + id % 3,
                        .bonusValue = one.bonus});
    }
    helperState() = helpers;
}

void withBench() {
    becomeSamplePlayer();
    // Adds 17 cards that borrow their kinds from cards 1 to 7, which the sample player must have:
    // id 8 copies card 2, and id 14 copies card 1.
    for (std::uint32_t id = 8; id <= 24; ++id)
        my_card_data_manager.AddByID(
            id, sampleCard(id, my_card_data_manager.GetByID(1 + id % 7)->configId, 1 + id, 1 + id % 3));
}

void goOn(bool picks) {
    director().runningScene()->addChild(create<ContinueFightLayer>(), 10);
    if (!picks)
        return;
    for (int i = 0; i < 60; ++i)  // the rows slide in
        fingers::frame();
    for (const float x : {72.f, 196.f, 320.f, 444.f})
        fingers::tap(engine::Point{x, 925});
}

const Pictures kHelpers{"helpers",
                        {{"many", SCENE_CHOOSE_HELPER, [] { withHelpers(12, 7); }, 1.5f},
                         {"one", SCENE_CHOOSE_HELPER, [] { withHelpers(0, 1); }, 2}}};
const Pictures kBoss{"boss",
                     {{"page", SCENE_WORLD_BOSS, [] { becomeSamplePlayer(); }},
                      {"fight_on", SCENE_WORLD_BOSS, withBench, 1, [] { goOn(false); }},
                      {"fight_on_picked", SCENE_WORLD_BOSS, withBench, 1, [] { goOn(true); }}}};

}  // namespace
