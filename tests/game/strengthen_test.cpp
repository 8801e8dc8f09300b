// Cards are fed to heroes, and the result is still there after a new login.
#include "Classes/core/state/CardState.h"
#include "Classes/screens/growth/Strengthening.h"
#include "tests/support/game_test.h"
#include "tests/support/possessions.h"

namespace {

// The tests open the page "Strengthen" with one hero and some cards to feed to him, choose the
// food with a button or by hand, and follow the request to the server and back. The choice lies in
// `strengthenState().materials`, which outlives the page: it survives visits to other pages and is
// emptied once the cards are eaten. Results are read from the client's cards and gold, and in one
// test compared again after a new login. Cards are followed by their ids, which `enter` returns.
constexpr int kHero = 153048, kPrecious = 141047, kPlain = 121014, kMonster = 211011;

class StrengthenTest : public GameTest {
protected:
    // Opens the page "Strengthen" with a hero of the team, and other cards to feed to him.
    Gains enter(int gold, std::vector<Possessions::Card> others) {
        // The hero goes in front, so he is `cards[0]` in the result and fills the team of one. The
        // first of the other cards is then `cards[1]`.
        others.insert(others.begin(), {.configId = kHero, .level = 10});
        const Gains his = comeHomeWith({.gold = gold, .cards = std::move(others), .teamSize = 1});
        // The choice is shared state, and one left by an earlier test would otherwise still be
        // there.
        strengthenState() = {};
        JumpScene(SCENE_STRENGTHEN);
        frame();
        return his;
    }
    // The card must be held, since the pointer is followed unchecked. The result refers to the
    // client's own card, so a test that needs the old values makes a copy.
    static const CardData& hero(std::uint32_t id) { return *my_card_data_manager.GetByID(id); }
    static void wait(int frames) {
        for (int i = 0; i < frames; ++i)
            frame();
    }
    // Opens the list of cards from the first place for food, and touches the first row there.
    // Touching a chosen card again changes the choice.
    static void tapFirstFood() {
        fingers::tap(engine::Point{76, 190});
        ASSERT_TRUE(untilScene(SCENE_SWALLOW_CARDS));
        wait(90);
        fingers::tap(engine::Point{400, 820});
    }
    static bool isHeld(const CardData& card) { return my_card_data_manager.GetByID(card.id) != nullptr; }
};

TEST_F(StrengthenTest, AHeroIsFedAndGainsLevels) {
    const Gains his = enter(50'000, {{kMonster, 5}, {kMonster, 6}, {kPlain, 3}, {kPrecious, 1}});
    // A copy, because the card itself changes with the meal.
    const CardData before = hero(his.cards[0].id);
    tap("Fill for me");
    EXPECT_EQ(strengthenState().materials, (Fodder{his.cards[1].id, his.cards[2].id}));  // only monsters
    // Price and experience are worked out before the tap, since the choice is empty after the
    // meal.
    const int price = priceOfFeeding(before, 2), meal = experienceIn(strengthenState().materials);
    tap("Strengthen");
    ASSERT_TRUE(until([&] { return hero(before.id).exp != before.exp; }));
    EXPECT_EQ(hero(before.id).exp, before.exp + static_cast<unsigned>(meal));
    EXPECT_EQ(g_my_player_info.gold, 50'000 - price);
    EXPECT_FALSE(isHeld(his.cards[1]) || isHeld(his.cards[2]));
    EXPECT_TRUE(strengthenState().materials.empty());
    wait(200);  // until the bar has passed all gained levels
    EXPECT_TRUE(sees(engine::formatText("%d/75", hero(before.id).level)));

    // The other cards are chosen by hand. One of them is valuable, so the game asks for a confirmation.
    ASSERT_NO_FATAL_FAILURE(tapFirstFood());
    fingers::tap(engine::Point{94, 670});  // the picture of the second card opens its details
    ASSERT_TRUE(untilScene(SCENE_CARD_INFO));
    fingers::tap(engine::Point{52, 1088});
    // The first card must still be chosen after the visit to the details: the choice checked below
    // contains both cards.
    ASSERT_TRUE(untilScene(SCENE_SWALLOW_CARDS));
    wait(90);
    fingers::tap(engine::Point{400, 670});
    tap("Choose");
    ASSERT_TRUE(untilScene(SCENE_STRENGTHEN));
    const Fodder chosen{his.cards[3].id, his.cards[4].id};
    EXPECT_EQ(strengthenState().materials, chosen);
    ASSERT_NO_FATAL_FAILURE(tapFirstFood());
    fingers::tap(engine::Point{52, 954});  // "back" discards the change
    ASSERT_TRUE(untilScene(SCENE_STRENGTHEN));
    EXPECT_EQ(strengthenState().materials, chosen);
    tap("Evolve");
    ASSERT_TRUE(untilScene(SCENE_EVOLUTION));
    tap("Strengthen");
    ASSERT_TRUE(untilScene(SCENE_STRENGTHEN));
    EXPECT_EQ(strengthenState().materials, chosen);
    // The box shows both warnings in one label, so they are joined before the search.
    const std::string question = LocalizedText("sell_card_tipWarning") + LocalizedText("strenthWaring1");
    tap("Strengthen");
    ASSERT_TRUE(until([&] { return sees(question); }));
    tap(LocalizedText("alertview_cancel"));
    // A request sent in spite of the cancellation would be answered by now, and the card would be
    // gone.
    server.settle();
    EXPECT_TRUE(isHeld(his.cards[4]));
    tap("Strengthen");
    tap(LocalizedText("alertview_confirm"));
    ASSERT_TRUE(until([&] { return !isHeld(his.cards[4]); }));

    const CardData after = hero(before.id);
    quit();
    comeHome();
    EXPECT_EQ(textOf(hero(before.id)), textOf(after));
    // Of the five cards, two monsters and the two chosen by hand are eaten, and the hero is left.
    EXPECT_EQ(my_card_data_manager.size(), 1u);
}

TEST_F(StrengthenTest, NothingIsFedWithoutGoldAndOnlyOnceWhenTheAnswerIsLost) {
    const Gains his = enter(100, {{kMonster, 5}});
    tap("Fill for me");
    // Clears the record of requests, so that the check below finds nothing unless the tap sent
    // something.
    server.takeRequests();
    tap("Strengthen");
    confirm("GoldInsufficient");
    server.settle();
    EXPECT_TRUE(server.takeRequests().empty());

    // The answer is lost, and the page shows the result after the new login.
    {
        const auto world = server.world();
        // The gold is set on both sides. The client checks it before it asks, and the server
        // before it feeds.
        world->find(g_my_player_info.playerId)->info.gold = g_my_player_info.gold = 50'000;
    }
    server.befall(Mishap::hangUp, e_command::strengthen);
    tap("Strengthen");
    // Both must happen: the eaten card leaves the bag, and the page forgets its choice, which
    // would otherwise name a card that is gone.
    ASSERT_TRUE(until([&] { return !isHeld(his.cards[1]) && strengthenState().materials.empty(); }));
    EXPECT_GT(hero(his.cards[0].id).exp, his.cards[0].exp);
    tap("Fill for me");
    EXPECT_TRUE(until([] { return sees(LocalizedText("FillMaterialFailTip")); }));
}

TEST_F(StrengthenTest, ACardSoldOnAnotherDeviceIsGoneAfterARefusal) {
    const Gains his = enter(50'000, {{kMonster, 5}});
    tap("Fill for me");
    // The card disappears on the server alone. The client still offers it, and learns the truth
    // through the refusal.
    server.world()->find(g_my_player_info.playerId)->cards.erase(his.cards[1].id);
    tap("Strengthen");
    EXPECT_TRUE(until([&] { return !isHeld(his.cards[1]); }));
    EXPECT_TRUE(isHeld(his.cards[0]));
}

}  // namespace
