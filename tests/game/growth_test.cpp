// Evolving heroes, and "Trade": two heroes exchange what they have learned.
#include "Classes/core/state/CardState.h"
#include "share/include/CardConfig.h"
#include "share/include/CardFormula.h"
#include "share/include/EvolveConfig.h"
#include "share/include/TransformCost.h"
#include "tests/support/game_test.h"
#include "tests/support/possessions.h"

namespace {

// Drives the evolution and trade pages with taps and checks the outcome on both sides of the
// connection. believed() and known() write the heroes in the same form, card by card, so one
// comparison of strings covers kinds, levels, stars and order. The tests set up exact amounts with
// comeHomeWith(), so that costs, leftovers and the hero that is used up can be foretold. Two of
// them cut the connection during an order and expect the page to show the result all the same.
class GrowthTest : public GameTest {
protected:
    // The player's heroes: `believed()` as the client knows them, `known()` as the server does.
    static std::string believed() {
        std::string text;
        for (const CardData* card : my_card_data_manager.GetAllItem())
            text += (text.empty() ? "" : " | ") + textOf(*card);
        return text;
    }
    std::string known() {
        const auto world = server.world();
        std::string text;
        for (const auto& [id, card] : world->find(me())->cards)
            text += (text.empty() ? "" : " | ") + textOf(card);
        return text;
    }
    static std::uint32_t me() { return static_cast<std::uint32_t>(g_my_player_info.playerId); }
    // From the home page, opens the list of heroes to evolve, and then the first hero's page.
    void openFirstToEvolve() {
        // Needs the home page. The tap on the first row comes only after the rows are at rest,
        // because it aims at a fixed point.
        frame();
        fingers::tap(engine::Point{196, 190});
        ASSERT_TRUE(untilScene(SCENE_EVOLUTION_CARDS));
        ASSERT_TRUE(until([] { return sees(LocalizedText("CanEvo")); }));
        for (int i = 0; i < 60; ++i)  // the rows slide in
            frame();
        fingers::tap(engine::Point{350, 828});
        ASSERT_TRUE(untilScene(SCENE_EVOLUTION));
    }
};

TEST_F(GrowthTest, AHeroEvolves) {
    // A blue hero with all stars becomes purple. This uses up stones and a second hero of his kind. The game
    // picks the weakest one. Here he leads the team, so the game asks the player first.
    comeHomeWith({.gold = 24'000,
                  .items = {{13, 7}},
                  .cards = {{131014, 4}, {131014, 50, 3}, {131014, 9}},
                  .teamSize = 2});
    // These two checks pin the numbers that the test is built on: 24,000 gold and 6 stones. If the
    // game's tables change, it stops here rather than at some later, puzzling place.
    ASSERT_EQ(compute_evolve_cost(3, 3, true), 24'000);
    ASSERT_EQ(EvolveConfig::GetInstance()->FindItemLimitedFor(3, 3).at(0).count, 6);
    openFirstToEvolve();
    EXPECT_TRUE(sees("1/1"));
    EXPECT_TRUE(sees("7/6"));

    // One gold piece short, on the server as well as in the client, so that both agree on the
    // amount.
    g_my_player_info.gold = server.world()->find(me())->info.gold = 23'999;
    tap("Evolve");
    ASSERT_TRUE(until(
        [] { return sees(formatText(LocalizedText("evolve_not_yet"), LocalizedText("GoldInsufficient"))); }));
    tap(LocalizedText("alertview_confirm"));
    g_my_player_info.gold = server.world()->find(me())->info.gold = 24'000;

    const std::string question =
        engine::formatText(LocalizedText("evolve_uses_member"), CardConfig::GetInstance()->GetName(131014));
    tap("Evolve");
    ASSERT_TRUE(until([&] { return sees(question); }));
    // Refusing the question must leave all three heroes in place. The order is then given again
    // from the start.
    tap(LocalizedText("alertview_cancel"));
    frame();
    EXPECT_EQ(my_card_data_manager.size(), 3u);
    tap("Evolve");
    ASSERT_TRUE(until([&] { return sees(question); }));
    tap(LocalizedText("alertview_confirm"));
    ASSERT_TRUE(until([] { return my_card_data_manager.size() == 2; }));
    // The hero of level 4 is used up, being weaker than the one of level 9. The evolved hero keeps
    // level 50, but his stars go from 3 back to 1.
    EXPECT_EQ(believed(), "141014 L50*1 | 131014 L9*1");
    EXPECT_EQ(believed(), known());
    EXPECT_EQ(g_my_player_info.gold, 0);
    // 7 stones less the 6 used.
    EXPECT_EQ(my_item_data_manager.GetByID(13)->count, 1);
    // The leader was the hero that was used up, so the team needs a new one, and the evolved hero
    // must take over.
    const CardData* leader = my_card_data_manager.GetByID(g_team_manager.getNowTeam()->leaderCardId);
    ASSERT_TRUE(leader) << "another member leads";
    EXPECT_EQ(leader->configId, 141014u);
    EXPECT_EQ(button("Evolve"), nullptr) << "the page allows one evolution a visit";
    EXPECT_TRUE(until([] { return !sees("7/6"); }));
    tap("Strengthen");
    ASSERT_TRUE(untilScene(SCENE_STRENGTHEN));

    // The new login shows that the server has kept the same two heroes.
    quit();
    comeHome();
    EXPECT_EQ(believed(), "141014 L50*1 | 131014 L9*1");
}

TEST_F(GrowthTest, AfterALostAnswerTheNewFormIsShown) {
    comeHomeWith({.gold = 900, .items = {{11, 9}}, .cards = {{111014, 20}}, .teamSize = 1});
    openFirstToEvolve();
    EXPECT_TRUE(sees("9/2"));
    // The connection breaks on the order itself, so the page has to find out the result without
    // its answer.
    server.befall(Mishap::hangUp, e_command::evolve);
    tap("Evolve");
    // 9 stones less 2 leave 7, and the step after this one takes 4.
    EXPECT_TRUE(until([] { return sees("7/4"); })) << "what the next star takes";
    EXPECT_EQ(believed(), "111014 L20*2");
}

TEST_F(GrowthTest, TwoHeroesTradeWhatTheyHaveLearned) {
    const Gains his =
        comeHomeWith({.gems = 20'000, .cards = {{151014, 60, 2}, {143083, 20}, {133083, 30}}, .teamSize = 1});
    // Worked out before the trade, because the price depends on both cards and they change with
    // it.
    const int price = compute_transform_cost(his.cards[0], his.cards[1]);
    frame();
    fingers::tap(engine::Point{568, 190});
    ASSERT_TRUE(untilScene(SCENE_MY_CARDS));
    for (int i = 0; i < 60; ++i)
        frame();
    fingers::tap(engine::Point{411, 793});  // the first hero's button "Trade"
    ASSERT_TRUE(untilScene(SCENE_TRANSFORM));
    // No partner is chosen yet, so the page must ask for one instead of trading.
    tap("Trade");
    ASSERT_TRUE(until([] { return sees(LocalizedText("transform_messagebox_tip2")); }));
    tap("Choose");
    ASSERT_TRUE(untilScene(SCENE_TRANSFORM_SELECT));
    EXPECT_TRUE(sees("1/1"));
    for (int i = 0; i < 60; ++i)
        frame();
    fingers::tap(engine::Point{350, 952});
    ASSERT_TRUE(untilScene(SCENE_TRANSFORM));
    EXPECT_TRUE(sees(engine::formatText("%d", price)));

    // Only the client's gems are lowered, while the server still has 20,000. The refusal must
    // therefore come from the client's own check.
    g_my_player_info.gems = price - 1;
    tap("Trade");
    ASSERT_TRUE(until([] { return sees(LocalizedText("train_error_gem")); }));
    g_my_player_info.gems = 20'000;
    tap("Trade");
    ASSERT_TRUE(
        until([&] { return sees(engine::formatText(LocalizedText("transform_messagebox_tip"), price)); }));
    tap(LocalizedText("alertview_confirm"));
    ASSERT_TRUE(until([&] { return g_my_player_info.gems == 20'000 - price; }));
    // Learning changes sides while the stars stay, and the third hero is untouched. Level 60
    // becomes 55 on the other hero, and trading back gives 60 again, so it isn't the bare level
    // number that moves.
    EXPECT_EQ(believed(), "151014 L20*2 | 143083 L55*1 | 133083 L30*1");
    EXPECT_EQ(believed(), known());
    EXPECT_TRUE(until([&] { return sees(engine::formatText("%d", 20'000 - price)) && sees("55"); }));

    // Trades back. The answer is lost, and the page shows the result after the new login.
    server.befall(Mishap::hangUp, e_command::transformCards);
    tap("Trade");
    tap(LocalizedText("alertview_confirm"));
    // The levels return to exactly 60 and 20, so a trade there and back loses nothing.
    ASSERT_TRUE(until([] { return believed() == "151014 L60*2 | 143083 L20*1 | 133083 L30*1"; }));
    EXPECT_EQ(believed(), known());
    EXPECT_TRUE(until([] { return sees("60") && !sees("55"); }));
}

TEST_F(GrowthTest, EveryPageOfGrowthLeadsBack) {
    // The second hero of the same kind and the item are there so that the page has a card and an
    // item to tap.
    const Gains his = comeHomeWith({.items = {{14, 3}},
                                    .cards = {{141047, 65, 3}, {141047, 3}, {151014, 60, 2}, {211011, 4}},
                                    .teamSize = 1});
    // The back button sits lower on some pages, hence two points for it.
    constexpr engine::Point kBack{52, 1088}, kBackUnderBar{52, 954}, kRight{586, 1084}, kRowHead{72, 820};
    const struct {
        const char* what;
        engine::Point tap;
        SCENE_ID leadsTo;
    } steps[] = {
        {"a card that it takes", {75, 219}, SCENE_CARD_INFO},
        {"back", kBack, SCENE_EVOLUTION},
        {"an item that it takes", {199, 219}, SCENE_ITEM_DETAIL},
        {"back", kBack, SCENE_EVOLUTION},
        {"the other tab", {206, 963}, SCENE_STRENGTHEN},
        {"a place for food", {76, 190}, SCENE_SWALLOW_CARDS},
        {"a head", kRowHead, SCENE_CARD_INFO},
        {"back", kBack, SCENE_SWALLOW_CARDS},
        {"back", kBackUnderBar, SCENE_STRENGTHEN},
        {"the other tab", {434, 963}, SCENE_EVOLUTION},
        {"another hero", kRight, SCENE_EVOLUTION_CARDS},
        {"a head", kRowHead, SCENE_CARD_INFO},
        {"back", kBack, SCENE_EVOLUTION_CARDS},
        {"back", kBackUnderBar, SCENE_HOME},
    };
    // Names the hero whose page the jump below opens, as no row is tapped here to choose him.
    g_selected_evolution_id = static_cast<int>(his.cards[0].id);
    JumpScene(SCENE_EVOLUTION);
    // Each step starts on the page that the previous one reached, so their order matters and the
    // first failure ends the test. "back" must return to the page that opened the current one: the
    // same card page leads back to three different pages.
    for (const auto& step : steps) {
        for (int i = 0; i < 60; ++i)  // rows slide in
            frame();
        fingers::tap(step.tap);
        ASSERT_TRUE(untilScene(step.leadsTo))
            << step.what << " leads to " << GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID()
            << " in place of " << step.leadsTo;
    }
}

}  // namespace
