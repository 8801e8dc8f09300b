// Heroes put on gear, and the gear's skills are raised.
#include "Classes/core/GetCardProperty.h"
#include "Classes/core/Lander.h"
#include "Classes/core/state/EquipmentState.h"
#include "Classes/screens/equipment/EquipSkills.h"
#include "share/include/MaterialPrice.h"
#include "tests/support/game_test.h"
#include "tests/support/possessions.h"

namespace {

// Dresses heroes by tapping through the team, gear and skill pages, and compares what the client
// then believes with its own power formulas and with its state after a new login. openTeam()
// starts from the home page, pick() from the team page that it opens, and goHome() leads back, so
// the helpers must be called in that order. The taps aim at fixed points, which is why the helpers
// wait until a page has opened and its rows have come to rest. In one test the server's team
// changes under an open page.
constexpr engine::Point kFrontHero{320, 500}, kFirstSlot{72, 806}, kSecondSlot{568, 806}, kBack{52, 1092};

class DressTest : public GameTest {
protected:
    static void wait(int frames) {
        for (int i = 0; i < frames; ++i)
            frame();
    }
    // The home page must be open, since the tap aims at the hero in front there. A failed ASSERT
    // in a helper leaves only that helper, and the test goes on after it.
    static void openTeam() {
        wait(30);
        fingers::tap(kFrontHero);
        ASSERT_TRUE(untilScene(SCENE_EQUIP_ARMY));
        wait(2);
    }
    // Taps a slot of the chosen hero, then a row in the list of gear that fits the slot.
    static void pick(engine::Point slot, int row, float x = 400) {
        fingers::tap(slot);
        ASSERT_TRUE(untilScene(SCENE_EQUIP_RELOAD));
        wait(90);  // the rows slide in
        // Row 0 is tapped at y 826 and each further row 148 less, so row 1 is at 678.
        fingers::tap(engine::Point{x, 826 - 148.0f * static_cast<float>(row)});
    }
    static void goHome() {
        fingers::tap(kBack);
        ASSERT_TRUE(untilScene(SCENE_HOME));
        wait(2);
    }
    // Compares the page's text with a fresh calculation, so it fails if the page still shows the
    // power from before a change.
    static bool seesPower() { return sees(engine::formatText("%d", GetCardProperty::getPlayerFighting())); }
};

TEST_F(DressTest, ASwordMakesTheTeamStronger) {
    const Gains his = comeHomeWith(
        {.level = 39, .cards = {{153048, 30}, {121014, 20}}, .equips = {{14}, {13}}, .teamSize = 2});
    // The power without gear is noted before the first change. It serves as the base for the sum
    // below and as the value to return to once the sword is off.
    const int sword = static_cast<int>(his.equips[0].id), bare = GetCardProperty::getPlayerFighting();
    EXPECT_TRUE(seesPower());
    openTeam();
    pick(kFirstSlot, 0);
    ASSERT_TRUE(untilScene(SCENE_EQUIP_ARMY));
    // The first argument is the hero's place in the team and the second his slot, both counted
    // from 0. An empty slot gives 0.
    EXPECT_EQ(g_team_manager.getEquipIDByPlaceAndPos(0, 0), sword);
    EXPECT_TRUE(until([] { return sees("Lv.1"); }));
    goHome();
    const int armed = GetCardProperty::getPlayerFighting();
    EXPECT_EQ(armed, bare + GetCardProperty::getEquipmentFighting(sword));
    EXPECT_TRUE(seesPower());

    // A hero can't wear two swords.
    openTeam();
    pick(kSecondSlot, 1);
    EXPECT_TRUE(sees("Only one for each hero"));
    EXPECT_TRUE(until([] { return sees(LocalizedText("equip_mutex_tip")); }));
    EXPECT_EQ(g_team_manager.getEquipIDByPlaceAndPos(0, 1), 0);

    // After a new login the client has only what the server kept, so equal power means that the
    // sword was saved there.
    quit();
    comeHome();
    EXPECT_EQ(GetCardProperty::getPlayerFighting(), armed);
    openTeam();
    pick(kFirstSlot, 0, 100);  // a tap on the picture of the worn sword takes it off
    ASSERT_TRUE(untilScene(SCENE_EQUIP_ARMY));
    goHome();
    EXPECT_EQ(GetCardProperty::getPlayerFighting(), bare);
    EXPECT_TRUE(seesPower());

    openTeam();
    pick(kFirstSlot, 0);
    ASSERT_TRUE(untilScene(SCENE_EQUIP_ARMY));
    // The sword moves from the first hero to the second, and is taken off when the second hero leaves the
    // team.
    equipmentState() = {.heroId = g_team_manager.getNowTeam()->members[1].cardId};
    // The state set above names only the hero and leaves its other fields at their defaults. The
    // gear then goes into his first slot, as the check of place 1, slot 0 shows.
    JumpScene(SCENE_EQUIP_RELOAD);
    ASSERT_TRUE(untilScene(SCENE_EQUIP_RELOAD));
    wait(90);
    fingers::tap(engine::Point{400, 826});
    ASSERT_TRUE(untilScene(SCENE_EQUIP_ARMY));
    EXPECT_EQ(g_team_manager.getEquipIDByPlaceAndPos(1, 0), sword);
    EXPECT_EQ(g_team_manager.getEquipIDByPlaceAndPos(0, 0), 0);
    JumpScene(SCENE_TEAM_MEMBER);
    ASSERT_TRUE(untilScene(SCENE_TEAM_MEMBER));
    wait(90);
    // The first row of this page empties the place of the hero named in the state.
    fingers::tap(engine::Point{400, 826});
    ASSERT_TRUE(untilScene(SCENE_EQUIP_ARMY));
    EXPECT_EQ(g_team_manager.getEquipIDByPlaceAndPos(1, 0), 0);
}

// The order of the team changes on another device while a page is open.
TEST_F(DressTest, AChangeOfOrderDressesNobodyElse) {
    const Gains his = comeHomeWith(
        {.level = 39, .cards = {{153048, 30}, {121014, 20}, {121033, 20}}, .equips = {{14}}, .teamSize = 3});
    const std::uint32_t hero = his.cards[1].id, other = his.cards[2].id;
    // Opens the page for `hero`, swaps the places 1 and 2 on the server, lets the client load the
    // new order and only then taps the first row. A page that remembered the place rather than the
    // hero's id would now act on `other`. The second call swaps the two back, so both directions
    // are tried.
    const auto chooseFor = [&](SCENE_ID page) {
        equipmentState() = {.heroId = hero};
        JumpScene(page);
        ASSERT_TRUE(untilScene(page));
        wait(90);
        {
            const auto world = server.world();
            for (auto& [type, team] :
                 world->find(static_cast<std::uint32_t>(g_my_player_info.playerId))->teams)
                std::swap(team.members[1], team.members[2]);
        }
        // The swap was made in the server's world alone, and this fetch brings it to the client
        // while the page stays open.
        g_lander.fetchPlayerState();
        ASSERT_TRUE(until([] { return g_lander.hasPlayerState(); }));
        wait(90);
        fingers::tap(engine::Point{400, 826});
        ASSERT_TRUE(untilScene(SCENE_EQUIP_ARMY));
    };
    const auto& members = g_team_manager.getNowTeam()->members;
    const auto stands = [&members](std::uint32_t id) {
        return std::ranges::find(members, id, &CardEquips::cardId) != members.end();
    };
    chooseFor(SCENE_EQUIP_RELOAD);
    EXPECT_EQ(std::ranges::find(members, hero, &CardEquips::cardId)->equips.equipIds[0], his.equips[0].id);
    EXPECT_EQ(equipmentState().heroId, hero);
    chooseFor(SCENE_TEAM_MEMBER);  // the row that leaves the hero's place empty
    EXPECT_FALSE(stands(hero));
    EXPECT_TRUE(stands(other));
}

TEST_F(DressTest, ASwordsSkillIsRaised) {
    const Gains his = comeHomeWith(
        {.level = 40, .gold = 1500, .gems = 2000, .cards = {{153048, 30}}, .equips = {{14, 40'000}}});
    const std::uint32_t id = his.equips[0].id;
    // Looks the sword up on each call, so that later checks see the client's current data.
    const auto sword = [id]() -> const EquipData& { return *my_equip_data_manager.GetByID(id); };
    const std::uint32_t skill = sword().skills[0].skillId;
    const SkillUpgrade upgrade = upgradeOf(sword(), skill);
    int price = 0;
    // The player starts without any items, so he has to buy the full count of each material with
    // gems.
    for (const ItemData& item : upgrade.materials)
        price += CMaterialPrice::GetInstance()->GetMaterialPrice(item.itemId) * item.count;

    JumpScene(SCENE_EQUIP_SKILLS);
    ASSERT_TRUE(untilScene(SCENE_EQUIP_SKILLS));
    wait(90);  // the rows slide in
    fingers::tap(engine::Point{320, 700});
    ASSERT_TRUE(untilScene(SCENE_EQUIP_SKILL_UP));
    wait(2);
    EXPECT_FALSE(button("Improve"));
    tap("Buy the rest");
    tap(LocalizedText("EquipmentAutoFillMaterialTip"));
    ASSERT_TRUE(until([&] { return sword().skills[0].skillLevel == 2; }));
    EXPECT_EQ(g_my_player_info.gems, 2000 - price);
    EXPECT_EQ(g_my_player_info.gold, 1500 - upgrade.gold);
    wait(90);  // until the flying materials have arrived

    // Guards the next step: the gold left from 1500 must be too little for the next level, or the
    // purchase would succeed and no gold error would appear.
    ASSERT_LT(g_my_player_info.gold, upgradeOf(sword(), skill).gold);
    tap("Buy the rest");
    tap(LocalizedText("EquipmentAutoFillMaterialTip"));
    confirm("EquipSkillGoldErr");
    // The refused purchase must have changed nothing on the server either, so the sword has to
    // read the same after a new login.
    const std::string before = textOf(sword());
    quit();
    comeHome();
    EXPECT_EQ(textOf(sword()), before);
}

}  // namespace
