// The smithy: gear is fed to other gear, plans and better gear are made, and old gear is sold.
#include "Classes/core/state/EquipmentState.h"
#include "Classes/screens/equipment/Feeding.h"
#include "Classes/screens/equipment/Forging.h"
#include "share/include/EquipConfig.h"
#include "tests/support/game_test.h"
#include "tests/support/possessions.h"

namespace {

// The tests tap through the smithy's pages as a player would, with a local server answering, and
// then check the bag, the gold and the items. The possessions come from comeHomeWith, whose result
// lists the ids of the gear in the order given. A page is reached by its buttons, or JumpScene
// opens it, with its state set beforehand where a piece must be preselected. Answers take some
// frames, so the tests wait before they compare. The last two tests also compare the client's
// possessions with the server's.
constexpr int kKnife = 11, kSword = 13, kRuneSword = 14, kRunePlan = 10014;
constexpr engine::Point kBack{52, 1092}, kHubBack{52, 950}, kHome{65, 66};
constexpr engine::Point kToStrengthen{472, 520}, kToCatalogue{168, 352}, kToPlans{472, 352};

class SmithyTest : public GameTest {
protected:
    static void wait(int frames) {
        for (int i = 0; i < frames; ++i)
            frame();
    }
    static void go(engine::Point button, SCENE_ID to) {
        wait(20);  // after an order, touches are ignored for a moment
        fingers::tap(button);
        ASSERT_TRUE(untilScene(to)) << to;
        wait(2);
    }
    static void enterSmithy() {
        mark_unlocked_flag("unlock_equipment");
        JumpScene(SCENE_EQUIPMENT);
        ASSERT_TRUE(untilScene(SCENE_EQUIPMENT));
    }
    // Looks the piece up anew by its id, since the copy in Gains keeps the values from the start.
    // The tests read null as fed, forged or sold.
    static const EquipData* held(const EquipData& equip) { return my_equip_data_manager.GetByID(equip.id); }
    // Sorted, so that the same pieces give equal lists whatever order the bag keeps them in.
    static std::vector<std::string> gear() {
        std::vector<std::string> pieces;
        for (const EquipData& equip : my_equip_data_manager.GetAllItemCopy())
            pieces.push_back(textOf(equip));
        std::ranges::sort(pieces);
        return pieces;
    }
};

TEST_F(SmithyTest, AnOldSwordBecomesABetterOne) {
    // The order of the gear matters below: 0 is the sword with 500 exp, 1 to 3 are plain swords, 4
    // and 5 the knives. The items are measured too: the plan takes all 15 of item 171 and 4 of the
    // 5 of item 182, and the better sword takes all 12 of 161 and all 4 of 191.
    const Gains his =
        comeHomeWith({.level = 39,
                      .gold = 100'000,
                      .items = {{161, 12}, {191, 4}, {171, 15}, {182, 5}},
                      .cards = {{153048, 30}},
                      .equips = {{kSword, 500}, {kSword}, {kSword}, {kSword}, {kKnife}, {kKnife}},
                      .teamSize = 1});
    enterSmithy();

    // Both knives are fed to the first sword.
    go(kToStrengthen, SCENE_EQUIP_UPGRADE);
    ASSERT_EQ(equipUpgradeState().selectEquipId, his.equips[0].id);
    tap("Fill for me");
    const int price = priceOfFeeding(his.equips[0].id, 2);
    tap("Strengthen");
    ASSERT_TRUE(until([&] { return !held(his.equips[4]) && !held(his.equips[5]); }));
    // Each knife is worth 40 exp: 500 + 2 * 40 = 580.
    EXPECT_EQ(held(his.equips[0])->exp, 500u + 2 * 40);
    EXPECT_EQ(g_my_player_info.gold, 100'000 - price);
    // The next piece is chosen by hand. It is valuable, so the game asks for a confirmation.
    go({80, 282}, SCENE_EQUIP_SWALLOW);
    wait(90);
    fingers::tap({400, 826});
    tap("Choose");
    ASSERT_TRUE(untilScene(SCENE_EQUIP_UPGRADE));
    tap("Strengthen");
    tap(LocalizedText("alertview_cancel"));
    // Six pieces less the two knives are four, so the cancelled order has taken nothing. The
    // server is given time to settle first, or an order sent by mistake might not show yet.
    server.settle();
    EXPECT_EQ(my_equip_data_manager.size(), 4u);
    go(kBack, SCENE_EQUIPMENT);

    // Torn plans and ink become a plan.
    go(kToPlans, SCENE_EQUIP_PAPERS);
    EXPECT_FALSE(button("Make the plan"));  // the first plan in the list takes an ink that the player lacks
    fingers::tap({213, 875});
    tap("Make the plan");
    ASSERT_TRUE(until([] { return isHeldKind(kRunePlan); }));
    EXPECT_EQ(heldItems(171), 0);
    EXPECT_EQ(heldItems(182), 1);
    EXPECT_FALSE(button("Make the plan"));  // the torn plans are used up
    go(kBack, SCENE_EQUIPMENT);

    // The plan turns two of the other swords into a better one. The player chooses these two.
    go(kToCatalogue, SCENE_EQUIP_CATALOGUE);
    go({522, 384}, SCENE_EQUIP_COMPOSE);
    EXPECT_TRUE(sees("4/2"));
    go({200, 316}, SCENE_EQUIP_SWALLOW);
    wait(90);
    fingers::tap({400, 826});
    fingers::tap({400, 678});
    fingers::tap({400, 530});  // a third sword can't be chosen
    tap("Choose");
    ASSERT_TRUE(untilScene(SCENE_EQUIP_COMPOSE));
    ASSERT_EQ(equipComposeState().chosen.size(), 2u);
    EXPECT_FALSE(equipComposeState().chosen.contains(his.equips[0].id));
    const int gold = g_my_player_info.gold;
    tap("Make it");
    confirm("composeEquipmentTip");
    ASSERT_TRUE(until([] { return isHeldKind(kRuneSword); }));
    EXPECT_EQ(g_my_player_info.gold, gold - EquipConfig::GetInstance()->GetComposeCost(kRuneSword));
    EXPECT_TRUE(held(his.equips[0]));
    EXPECT_FALSE(isHeldKind(kRunePlan));
    EXPECT_EQ(heldItems(161) + heldItems(191), 0);
    EXPECT_TRUE(equipCatalogueState().composedOnce.contains(kRuneSword));
    wait(150);
    EXPECT_TRUE(sees("2/2"));  // two swords are left, and two are needed

    // The old sword is sold.
    equipSellState() = {.selected = {his.equips[0].id}};
    // The state already names the piece, so no row has to be tapped before the sale.
    JumpScene(SCENE_EQUIP_SELL);
    wait(90);
    tap("Sell");
    tap(LocalizedText("alertview_confirm"));
    ASSERT_TRUE(until([&] { return !held(his.equips[0]); }));
    const auto left = gear();
    // Of four swords two went into the better one and the old one was sold, so one of kind 13 and
    // the new one of kind 14 remain. The knives and the plan are used up.
    EXPECT_EQ(left, (std::vector<std::string>{"13+0", "14+0"}));
    // The new login fills the bag from the server, so equal lists show that it has booked the same
    // deeds.
    quit();
    comeHome();
    EXPECT_EQ(gear(), left);
}

TEST_F(SmithyTest, NothingIsTakenForGearThatCannotBeMade) {
    // The lacks are removed one by one: first 30 gold against a price of 40, then 11 stones of 12,
    // then 20'000 gold against 27'000. Only the last attempt has enough of everything.
    const Gains his = comeHomeWith({.level = 39,
                                    .gold = 30,
                                    .items = {{161, 11}, {191, 4}},
                                    .cards = {{153048, 30}},
                                    .equips = {{kSword}, {kSword}, {kRunePlan}, {kKnife}}});
    equipUpgradeState() = {.selectEquipId = his.equips[0].id};
    JumpScene(SCENE_EQUIP_UPGRADE);
    wait(2);
    tap("Fill for me");
    tap("Strengthen");  // costs 40 gold, more than the player has
    EXPECT_TRUE(until([] { return sees(LocalizedText("eEquipEvolveErr_NotEnoughMoney")); }));
    EXPECT_TRUE(held(his.equips[3]));

    // Changes client and server alike. Otherwise the button and the server's decision would rest
    // on different numbers.
    const auto rich = [this](int gold, int stones) {
        const auto world = server.world();
        Player& player = *world->find(g_my_player_info.playerId);
        player.info.gold = g_my_player_info.gold = gold;
        player.items[161] = stones;
        my_item_data_manager.AddByID(161, ItemData{.itemId = 161, .count = stones});
    };
    const auto open = [] {
        equipComposeState() = {.selectEquipId = kRuneSword};
        JumpScene(SCENE_EQUIP_COMPOSE);
        wait(2);
    };
    open();
    EXPECT_TRUE(sees("11/12"));
    EXPECT_FALSE(button("Make it"));
    rich(20'000, 12);
    open();
    EXPECT_FALSE(button("Make it"));
    rich(50'000, 12);
    open();
    EXPECT_TRUE(button("Make it"));

    // The answer is lost, and the page shows the result after the new login.
    server.befall(Mishap::hangUp, e_command::composeEquip);
    tap("Make it");
    confirm("composeEquipmentTip");
    ASSERT_TRUE(until([] { return isHeldKind(kRuneSword) && sees("0/12"); }));
    // The price is taken once: 23'000 is left.
    EXPECT_EQ(g_my_player_info.gold, 50'000 - 27'000);
    EXPECT_FALSE(button("Make it"));

    // The page also shows items that the client learns of only by a new login.
    server.world()->find(g_my_player_info.playerId)->items[161] = 7;
    // Only the server's stock was set to 7, so the page can show 7/12 only after the client has
    // connected again and read it.
    SocketClient::GetInstance()->closeSocket();
    EXPECT_TRUE(until([] { return sees("7/12"); }));
}

// An answer may refuse, come late, twice or never: client and server must agree afterwards.
TEST_F(SmithyTest, ClientAndServerAgreeWhateverHappensToTheAnswer) {
    Possessions his{.level = 60,
                    .gold = 900'000,
                    .gems = 90'000,
                    .items = {{161, 200}, {191, 90}, {171, 200}, {182, 90}},
                    .cards = {{153048, 30}},
                    .equips = {{kRuneSword, 40'000}},
                    .teamSize = 1};
    // Five pieces for each entry make 15 swords, 20 knives and 5 plans, 41 pieces with the rune
    // sword. Nothing is refilled between the rounds, so the stock has to last for all of them.
    for (const int kind : {kSword, kSword, kSword, kKnife, kKnife, kKnife, kKnife, kRunePlan})
        his.equips.insert(his.equips.end(), 5, {kind});
    const std::uint32_t sword = comeHomeWith(his).equips[0].id;
    const auto makeRoom = [this](int places) {
        server.world()->find(g_my_player_info.playerId)->info.equipBagSize = g_my_player_info.equipBagSize =
            places;
    };
    const auto open = [](SCENE_ID scene) {
        JumpScene(scene);
        wait(90);  // the rows slide in
    };
    // A deed's request must be the command that its taps send, because the mishap is tied to that
    // command. The selectEquipId set in the deeds is the id of a single piece on the upgrade and
    // skill pages, but a kind on the plan and forging pages.
    const struct {
        const char* name;
        e_command request;
        std::function<void()> ask;
    } kDeeds[] = {{"feed a sword", e_command::upgradeEquip,
                   [&] {
                       equipUpgradeState() = {.selectEquipId = sword};
                       open(SCENE_EQUIP_UPGRADE);
                       tap("Fill for me");
                       tap("Strengthen");
                   }},
                  {"make a plan", e_command::composeEquip,
                   [&] {
                       makeRoom(200);  // only a plan needs room in the bag
                       equipPaperState() = {.selectEquipId = kRunePlan};
                       open(SCENE_EQUIP_PAPERS);
                       tap("Make the plan");
                   }},
                  {"wear a sword", e_command::setTeam,
                   [&] {
                       equipmentState() = {};
                       open(SCENE_EQUIP_RELOAD);
                       fingers::tap({400, 530});
                   }},
                  {"forge it on", e_command::composeEquip,
                   [&] {
                       equipComposeState() = {.selectEquipId = kRuneSword};
                       open(SCENE_EQUIP_COMPOSE);
                       tap("Make it");
                       tap(LocalizedText("alertview_confirm"));
                   }},
                  {"sell a knife", e_command::sellEquips,
                   [&] {
                       open(SCENE_EQUIP_SELL);
                       fingers::tap({400, 826});
                       tap("Sell");
                       tap(LocalizedText("alertview_confirm"));
                   }},
                  {"teach a sword", e_command::buyMaterials, [&] {
                       // The skill is looked up when the deed runs, so the sword must still be
                       // held then: no earlier deed may use it up or sell it.
                       equipSkillState() = {
                           .selectEquipId = sword,
                           .selectSkillId = my_equip_data_manager.GetByID(sword)->skills[0].skillId};
                       open(SCENE_EQUIP_SKILL_UP);
                       tap("Buy the rest");
                       tap(LocalizedText("EquipmentAutoFillMaterialTip"));
                   }}};
    const auto worn = [](const OneTeam* team) {
        return team && !team->members.empty() ? team->members[0].equips.equipIds
                                              : std::vector<std::uint32_t>();
    };
    // Four kinds of answer times six deeds make 24 rounds, each going on from what the previous
    // one left. The empty optional stands for a late answer, which is done by a delay and not by a
    // mishap. The first pair is spelled out because the braces after it take their type from it.
    for (const auto& [mishap, how] : {std::pair(std::optional(Mishap::refused), "refused"),
                                      {{}, "late"},
                                      {Mishap::twice, "twice"},
                                      {Mishap::cut, "cut"}})
        for (const auto& deed : kDeeds) {
            SCOPED_TRACE(std::string(deed.name) + ", answered " + how);
            if (mishap)
                server.befall(*mishap, deed.request);
            else
                server.delayAnswers(std::chrono::seconds(2));
            // With no places in the bag, the deeds that need none must still work; the plan's deed
            // raises the size to 200 itself.
            makeRoom(0);
            deed.ask();
            if (!mishap) {
                // While the answer is out for two seconds, none of the ways off the page may work.
                // The delay is then cleared, so that the next round starts without it.
                expectToStay({kBack, kHubBack, kHome});
                server.delayAnswers({});
            }
            ASSERT_TRUE(until([] {  // confirms all boxes
                if (auto* const box = button(LocalizedText("alertview_confirm")))
                    fingers::tap(*box);
                return !sight::find<WaitProgress>() && !button(LocalizedText("alertview_confirm"));
            }));
            // The comparison needs both sides at rest: an answer still on its way would look like
            // a disagreement.
            server.settle();
            wait(30);
            const auto world = server.world();
            const Player& player = *world->find(g_my_player_info.playerId);
            EXPECT_EQ(textOf(asTheClientKnows()), textOf(player));
            EXPECT_EQ(worn(g_team_manager.getTeamByType(TEAM_PVE)), worn(&player.teams.at(TEAM_PVE)));
        }
}

// Two fingers press "Strengthen" and "back" at once: only the button that is released first counts.
TEST_F(SmithyTest, TwoTapsAtOnceDoOneThing) {
    const Gains his = comeHomeWith(
        {.level = 39, .gold = 10'000, .cards = {{153048, 30}}, .equips = {{kSword}, {kKnife}, {kKnife}}});
    // The order of the runs matters: when back is released first, nothing is fed and all three
    // pieces remain for the second run. The other way round the knives would be gone before it.
    for (const bool strengthensFirst : {false, true}) {
        equipUpgradeState() = {.selectEquipId = his.equips[0].id};
        JumpScene(SCENE_EQUIP_UPGRADE);
        wait(2);
        tap("Fill for me");
        frame();
        const engine::Point strengthen = fingers::centreOf(*button("Strengthen"));
        fingers::down(strengthen, 0);
        fingers::down(kBack, 1);
        frame();
        // Both fingers are lifted with no frame in between, so the second release comes before the
        // next frame is run. The numbers 0 and 1 have to match the fingers that went down.
        fingers::up(strengthensFirst ? strengthen : kBack, strengthensFirst ? 0 : 1);
        fingers::up(strengthensFirst ? kBack : strengthen, strengthensFirst ? 1 : 0);
        wait(2);
        server.settle();
        wait(30);
        EXPECT_EQ(my_equip_data_manager.size(), strengthensFirst ? 1u : 3u);
        const auto world = server.world();
        EXPECT_EQ(textOf(asTheClientKnows()), textOf(*world->find(g_my_player_info.playerId)));
    }
}

}  // namespace
