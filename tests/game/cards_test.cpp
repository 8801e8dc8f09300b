// Heroes are made of fragments, taught, broken up and sold; and "back" leads out of any chain of hero pages.
#include "Classes/core/state/CardState.h"
#include "Classes/net/records/CardMessages.h"
#include "share/include/CardConfig.h"
#include "share/include/GlobalConfig.h"
#include "tests/support/game_test.h"
#include "tests/support/possessions.h"
#include "tests/support/tells.h"

namespace {

// Walks through the hero pages by tapping fixed places and titled buttons, and compares what the
// client believes with what the server has kept. The usual path is go() to a page, a tap that
// sends a request, and until() waiting for the client's managers to change. Before some requests a
// mishap is ordered from the server, and the result must be the same as without it. Where a test
// quits and comes home again, the client loads everything anew, so the checks after that show the
// server's state.
constexpr engine::Point kAlbum{580, 712}, kHeroes{568, 190};  // buttons on the home page
constexpr engine::Point kBackAbove{52, 1086}, kBack{52, 950};

class CardsTest : public GameTest {
protected:
    static SCENE_ID scene() { return GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(); }
    static void wait(int frames = 60) {  // long enough for rows to slide in
        for (int i = 0; i < frames; ++i)
            frame();
    }
    // Waits first, because a tap on a row that is still sliding in would miss it. A failed ASSERT
    // only leaves this function, so the calling test goes on from the wrong page; the message
    // names that page.
    static void go(engine::Point way, SCENE_ID to) {
        wait();
        fingers::tap(way);
        ASSERT_TRUE(untilScene(to)) << "on screen " << scene() << " instead";
    }
    // Joins the heroes in the manager's order, as in "121014 L20*1 | 111014 L1*1". This is the
    // client's view; it equals the server's only after a fresh login.
    static std::string believed() {
        std::string text;
        for (const CardData& card : my_card_data_manager.GetAllItemCopy())
            text += (text.empty() ? "" : " | ") + textOf(card);
        return text;
    }
};

TEST_F(CardsTest, FragmentsBecomeAHero) {
    // The hero's own fragments are used first, then the fragments that fit any known hero.
    comeHomeWith({.items = {{111014, 14}, {40, 20}}, .cards = {{121014, 20}}, .teamSize = 1});
    // A hero costs 10 fragments. The first takes 10 of the 14 own ones and leaves 4; the second
    // takes those 4 and 6 of the 20 general ones (item 40), which leaves 14.
    ASSERT_EQ(CardConfig::GetInstance()->GetCardComposeNum(111014), 10);
    go(kAlbum, SCENE_CARD_ALBUM);
    go({116, 700}, SCENE_CARD_INFO);
    EXPECT_TRUE(sees("10/10"));
    tap("   Combine");
    ASSERT_TRUE(until([] { return sees("Its own fragments"); }));
    EXPECT_TRUE(sees("10") && sees("0"));
    fingers::tap(engine::Point{450, 434});
    ASSERT_TRUE(until([] { return my_card_data_manager.size() == 2; }));
    EXPECT_EQ(my_item_data_manager.GetByID(111014)->count, 4);
    tap(LocalizedText("alertview_confirm"));

    // The order must be placed before the tap that sends the request. In spite of the mishap
    // exactly one more hero may appear, and the fragments may be paid only once.
    server.befall(Mishap::hangUp, e_command::composeCard);
    tap("   Combine");
    ASSERT_TRUE(until([] { return sees("Its own fragments"); }));
    EXPECT_TRUE(sees("4") && sees("6"));
    fingers::tap(engine::Point{450, 434});
    ASSERT_TRUE(until([] { return my_card_data_manager.size() == 3; }));
    EXPECT_EQ(believed(), "121014 L20*1 | 111014 L1*1 | 111014 L1*1");

    const std::uint32_t made = my_card_data_manager.GetAllID()[1];
    go({502, 98}, SCENE_STRENGTHEN);
    EXPECT_EQ(strengthenState().selectCardId, made) << "the page must show the new hero";
    // Logging in again replaces the client's own reckoning with the server's, so a hero made twice
    // or fragments paid twice would show here.
    quit();
    comeHome();
    EXPECT_EQ(believed(), "121014 L20*1 | 111014 L1*1 | 111014 L1*1");
    EXPECT_EQ(my_item_data_manager.GetByID(40)->count, 14);
}

TEST_F(CardsTest, CardsAreSoldAndBrokenUp) {
    comeHomeWith({.gold = 100,
                  .cards = {{141014, 20}, {131014, 20}, {131014, 9}, {121014, 3}, {211028}, {213098}},
                  .teamSize = 1});
    go(kHeroes, SCENE_MY_CARDS);
    wait();
    // This row holds the hero in the team. He can't be broken up, so the box is a mere notice
    // without a cancel button, and all six heroes remain.
    fingers::tap(engine::Point{547, 793});
    EXPECT_TRUE(until([] { return sees(LocalizedText("decompose_in_team")); }));
    EXPECT_FALSE(sees(LocalizedText("alertview_cancel")));
    // Rows are 148 apart, so 793 - 148 = 645 is the next hero, who isn't in the team.
    fingers::tap(engine::Point{547, 645});
    tap(LocalizedText("alertview_confirm"));
    ASSERT_TRUE(until([] { return my_card_data_manager.size() == 5; }));
    // The player starts without item 40, so the lookup yields null until the first fragments
    // arrive.
    const auto holdsFragments = [](int count) {
        return until([count] {
            const ItemData* const held = my_item_data_manager.GetByID(40);
            return held && held->count >= count;
        });
    };
    EXPECT_TRUE(holdsFragments(5));
    wait();
    // The second breaking up meets a mishap, yet hero and fragments must change just as they did
    // the first time.
    server.befall(Mishap::cut, e_command::decomposeCard);
    fingers::tap(engine::Point{547, 645});
    tap(LocalizedText("alertview_confirm"));
    ASSERT_TRUE(until([] { return my_card_data_manager.size() == 4; }));
    EXPECT_TRUE(holdsFragments(10));
    EXPECT_TRUE(until([] { return sees(engine::formatText("4/%d", g_my_player_info.cardBagSize)); }));

    go({540, 196}, SCENE_SELL_CARDS);
    EXPECT_EQ(button("Sell"), nullptr) << "nothing is chosen";
    wait();
    // The price of the level 3 hero 121014. It serves as a lower bound further down, where other
    // heroes have been sold as well.
    const int price = GlobalConfig::GetInstance()->CalcCardPrice(
        2, 3, CardConfig::GetInstance()->FindCardConfig(121014)->m_extra_gold);
    const std::string name = CardConfig::GetInstance()->GetName(121014);
    ASSERT_TRUE(sees(name));
    // A tap on the picture marks the hero for sale, and a second tap, beside it, unmarks him.
    fingers::tap(engine::Point{94, 826});
    fingers::tap(engine::Point{350, 826});
    EXPECT_EQ(button("Sell"), nullptr);
    // Four heroes are left here. This sells one of them, the two taps on rows below sell two more,
    // and the team's hero remains.
    tap("Sell all monsters");
    ASSERT_TRUE(until([] { return sees(LocalizedText("alertview_cancel")); }));
    tap(LocalizedText("alertview_confirm"));
    ASSERT_TRUE(until([] { return my_card_data_manager.size() == 3; }))
        << "selling all monsters must keep those that are fed to heroes";
    wait();
    // Marks row 0 beside the picture at (350, 826) and row 1 on the picture at (94, 678), so both
    // ways to choose a hero lead to a sale.
    for (int row = 0; row < 2; ++row)
        fingers::tap(engine::Point{row % 2 ? 94.0f : 350.0f, 826.0f - 148 * static_cast<float>(row)});
    tap("Sell");
    ASSERT_TRUE(until([] { return sees(LocalizedText("alertview_cancel")); }));
    tap(LocalizedText("alertview_confirm"));
    ASSERT_TRUE(until([] { return my_card_data_manager.size() == 1; }));
    EXPECT_GT(g_my_player_info.gold, 100 + price);
    // Kept so that the gold the client reckoned can be compared with the server's after the new
    // login.
    const int gold = g_my_player_info.gold;
    go(kBack, SCENE_MY_CARDS);
    EXPECT_TRUE(sees("1/1"));
    quit();
    comeHome();
    EXPECT_EQ(believed(), "141014 L20*1");
    EXPECT_EQ(g_my_player_info.gold, gold);
}

TEST_F(CardsTest, ASkillUpWhoseAnswerIsLostIsPaidOnce) {
    const Gains his = comeHomeWith({.gold = 100'000, .gems = 20'000, .cards = {{153048, 60}}});
    mark_unlocked_flag("unlock_skill_up");
    // Looks the hero up at each call and returns a copy of the skill, so the waits below see the
    // current level and hold no pointer into the manager.
    const auto skill = [id = his.cards[0].id] { return my_card_data_manager.GetByID(id)->skills[0]; };
    go({320, 190}, SCENE_SKILLS);
    wait();
    go({320, 700}, SCENE_SKILL_UP);
    // The purchase itself meets the mishap. The materials must still arrive, which shows in
    // "Improve" taking the place of "Buy the rest".
    server.befall(Mishap::cut, e_command::buyMaterials);
    tap("Buy the rest");
    tap(LocalizedText("skill_level_up"));
    ASSERT_TRUE(until([] { return button("Improve") != nullptr; })) << "all materials have been bought";
    const int gems = g_my_player_info.gems;
    EXPECT_LT(gems, 20'000);
    EXPECT_EQ(button("Buy the rest"), nullptr);

    // Improving uses up materials but no gems, so the gems must equal those left after the
    // purchase. At level 2 the materials for the next level are missing, and "Buy the rest"
    // returns.
    server.befall(Mishap::hangUp, e_command::skillUp);
    tap("Improve");
    ASSERT_TRUE(until([&] { return skill().skillLevel == 2; }));
    EXPECT_TRUE(until([] { return button("Buy the rest") != nullptr; }));
    EXPECT_EQ(g_my_player_info.gems, gems);
    EXPECT_EQ(button("Improve"), nullptr);

    // The page sends this request by itself after the purchase.
    server.befall(Mishap::unheard, e_command::skillUp);
    // The purchase succeeds and only the skill request after it gets lost. The player must
    // therefore be told of the materials he received, not of a lost order, and can improve the
    // skill by hand.
    tap("Buy the rest");
    tap(LocalizedText("skill_level_up"));
    ASSERT_TRUE(until([] { return button("Improve") != nullptr; }));
    EXPECT_TRUE(sight::seesFilled(LocalizedText("receive_annex"))) << "the materials";
    EXPECT_FALSE(sees(LocalizedText("order_lost")));
    EXPECT_LT(g_my_player_info.gems, gems);
    tap("Improve");
    ASSERT_TRUE(until([&] { return skill().skillLevel == 3; }));
    ASSERT_TRUE(until([] { return button("Buy the rest") != nullptr; }));

    // A result with its default values counts as a refusal. It answers the request that follows
    // the purchase, so the gems are spent although the skill doesn't rise.
    server.answer(e_command::skillUp, e_command::skillUpResult, SkillUpResult());
    tap("Buy the rest");
    tap(LocalizedText("skill_level_up"));
    ASSERT_TRUE(until([] { return sees(LocalizedText("failed")); }));
    EXPECT_LT(g_my_player_info.gems, gems);
    EXPECT_EQ(button("Improve"), nullptr) << "the button must stay hidden after a refusal";
}

// A hero's page leads to lists that lead to a hero's page again: "back" must not go in circles.
TEST_F(CardsTest, BackLeadsOutOfEveryChainOfPages) {
    comeHomeWith({.cards = {{151014, 60, 2}, {143083, 20}, {133083, 30}}, .teamSize = 1});
    // Goes back step by step until the home page appears. The limit of 12 steps turns a circle of
    // pages into a failure instead of an endless loop. Two of the pages have their back button
    // lower than the others.
    const auto leaves = [this] {
        for (int steps = 0; steps < 12 && scene() != SCENE_HOME; ++steps) {
            const SCENE_ID before = scene();
            wait();
            const bool isFramed = before == SCENE_MY_CARDS || before == SCENE_DECOMPOSE;
            fingers::tap(isFramed ? kBack : kBackAbove);
            until([before] { return scene() != before; });
        }
        return scene() == SCENE_HOME;
    };
    const engine::Point trade{184, 112}, breakUp{304, 112};  // buttons on a hero's page
    go(kHeroes, SCENE_MY_CARDS);
    go({350, 824}, SCENE_CARD_INFO);
    go(trade, SCENE_TRANSFORM);
    tap("Choose");
    ASSERT_TRUE(untilScene(SCENE_TRANSFORM_SELECT));
    // Opens a hero's page from the list of a page that was itself reached from a hero's page.
    // Going to the trade page once more closes the circle that "back" must get out of.
    go({108, 952}, SCENE_CARD_INFO);
    go(trade, SCENE_TRANSFORM);
    EXPECT_TRUE(leaves()) << "trading powers";

    go(kHeroes, SCENE_MY_CARDS);
    go({350, 824}, SCENE_CARD_INFO);
    go(breakUp, SCENE_DECOMPOSE);
    go({88, 824}, SCENE_CARD_INFO);
    go(breakUp, SCENE_DECOMPOSE);
    EXPECT_TRUE(leaves()) << "breaking up";
}

}  // namespace
