// While a box asks the player about a price or a sale, something that he does on another device changes the
// price or what he sells. He must be asked again before he pays or gives more than the box says.
#include "Classes/core/Lander.h"
#include "Classes/core/state/CardState.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/screens/cards/CardDetail.h"
#include "Classes/ui/BagRoom.h"
#include "Classes/ui/Swords.h"
#include "Classes/ui/Things.h"
#include "localserver/Arena.h"
#include "share/include/InitialPlayerConfig.h"
#include "share/include/PlayerLevelConfig.h"
#include "tests/support/game_test.h"
#include "tests/support/tells.h"

namespace {

constexpr int kSword = 125, kGems = 5000, kLevel = 60;

struct Offer {
    const char* name;
    SCENE_ID page;
    std::function<void()> open;  // opens the box
    const char* yes;             // text key of the button that pays
    std::function<void(Player&)> buyElsewhere;
};

class PricesTest : public GameTest {
protected:
    static void play(int frames) {
        for (int i = 0; i < frames; ++i)
            frame();
    }
    Player mine() { return *server.world()->find(g_my_player_info.playerId); }
    void change(const std::function<void(Player&)>& how) {
        const auto world = server.world();
        how(*world->find(g_my_player_info.playerId));
    }
    void loseConnectionWhile(const std::function<void()>& happens) {
        server.refuseConnections(true);
        server.hangUp();
        play(30);
        happens();
        server.refuseConnections(false);
        ASSERT_TRUE(until([] { return SocketClient::GetInstance()->isConnectToServer(); }));
    }
    // The number of gems in the open box's question.
    static int askedPrice() {
        int price = 0;
        sight::visit(*engine::director().runningScene(), [&price](engine::Node& node) {
            const auto* const label = dynamic_cast<engine::Label*>(&node);
            const std::size_t gem = label ? label->text().find(" gem") : std::string::npos;
            if (gem != std::string::npos)
                price = std::stoi(label->text().substr(label->text().rfind(' ', gem - 1) + 1));
        });
        return price;
    }
};

TEST_F(PricesTest, APriceThatHasRisenOnAnotherDeviceIsShownFirst) {
    const Offer offers[] = {
        {"swords", SCENE_PVP,
         [] {
             fingers::tap(engine::Point{434, 60});
         },
         "alertview_confirm", [](Player& me) { arenaOf(me).refills = 4; }},
        {"bag", SCENE_HOME,
         [] { offerCardRoom(*GameSceneManager::SharedGameSceneManager()->GetCurrentSceneLayer(), {}); },
         "alertview_confirm", [](Player& me) { me.info.cardBagSize += 5; }},
        {"lessons", SCENE_SKILL_UP, [] { tap("Buy the rest"); }, "skill_level_up",
         [](Player& me) { me.cards.begin()->second.skills[0].skillLevel = 12; }},
    };
    const Gains his = comeHomeWith(
        {.level = kLevel, .gold = 100'000, .gems = kGems, .cards = {{153048, kLevel}}, .teamSize = 1});
    mark_unlocked_flag("unlock_skill_up");
    for (const Offer& offer : offers) {
        SCOPED_TRACE(offer.name);
        change([](Player& me) {
            me.items = {{kSword, 1}};
            me.info.gems = kGems;
            me.info.cardBagSize = InitialPlayerConfig::GetInstance()->GetBag() +
                                  PlayerLevelConfig::GetInstance()->GetLevelUpBag(kLevel);
        });
        g_lander.fetchPlayerState();
        ASSERT_TRUE(until([] { return g_lander.hasPlayerState(); }));
        skillState().selectCardId = his.cards[0].id;
        skillState().selectSkillId = his.cards[0].skills[0].skillId;
        JumpScene(offer.page);
        ASSERT_TRUE(untilScene(offer.page));
        play(60);
        offer.open();
        ASSERT_TRUE(until([] { return askedPrice() > 0; }));
        const int shown = askedPrice();
        loseConnectionWhile([&] { change(offer.buyElsewhere); });
        tap(LocalizedText(offer.yes));
        ASSERT_TRUE(until([shown] { return askedPrice() > shown; }));
        EXPECT_EQ(mine().info.gems, kGems);
        const int price = askedPrice();
        tap(LocalizedText(offer.yes));
        ASSERT_TRUE(until([] { return g_my_player_info.gems < kGems; }));
        EXPECT_EQ(mine().info.gems, kGems - price);
    }
}

// The box was opened before the hero became valuable, so it doesn't warn that he is.
TEST_F(PricesTest, AHeroWhoHasGrownOnAnotherDeviceIsNotSoldUnasked) {
    const Gains his =
        comeHomeWith({.level = kLevel, .cards = {{153048, kLevel}, {121014, 1}}, .teamSize = 1});
    JumpScene(SCENE_SELL_CARDS);
    ASSERT_TRUE(untilScene(SCENE_SELL_CARDS));
    play(60);
    fingers::tap(engine::Point{94, 826});
    tap("Sell");
    const std::string warning = LocalizedText("sell_card_tipWarning");
    ASSERT_TRUE(until([] { return button(LocalizedText("alertview_confirm")) != nullptr; }));
    EXPECT_FALSE(sight::seesFilled(warning));
    loseConnectionWhile([&] { change([&](Player& me) { me.cards.at(his.cards[1].id).quality = 4; }); });
    tap(LocalizedText("alertview_confirm"));
    EXPECT_TRUE(until([&] { return sight::seesFilled(warning); }));
    EXPECT_EQ(mine().cards.size(), 2u);
    tap(LocalizedText("alertview_confirm"));
    EXPECT_TRUE(until([] { return my_card_data_manager.size() == 1; }));
}

// Another device has trained the hero, which raises the price. The page still shows the old price when the
// player taps without a connection.
TEST_F(PricesTest, AnOrderWithoutAConnectionIsNotSentIfAnotherDeviceWasUsedMeanwhile) {
    constexpr int kBook = 21, kGold = 1'000'000;
    const Gains his =
        comeHomeWith({.level = kLevel, .gold = kGold, .items = {{kBook, 100}}, .cards = {{153048, kLevel}}});
    trainCard(his.cards[0].id);
    ASSERT_TRUE(untilScene(SCENE_CARD_TRAIN));
    play(60);
    loseConnectionWhile([&] {
        change([&](Player& me) { me.cards.at(his.cards[0].id).trainLevel1 = 20; });
        tap("Train");
    });
    EXPECT_TRUE(until([] { return sees(LocalizedText("order_lost")); }));
    fingers::tapAtOnce(fingers::centreOf(*button("Train")));  // a tap begun before the new price was shown
    play(30);
    EXPECT_EQ(mine().info.gold, kGold);
    loseConnectionWhile([] { tap("Train"); });
    EXPECT_TRUE(until([] { return g_my_player_info.gold < kGold; })) << "nothing has changed this time";

    play(300);  // until the toast has gone
    const std::uint32_t gold = mine().info.gold;
    loseConnectionWhile([&] {
        change([](Player& me) { me.info.gems += 10; });
        tap("Train");
        tap(LocalizedText("alertview_confirm"));  // tries to send the order again
        tap(LocalizedText("leavePage"));
    });
    EXPECT_TRUE(until([] { return sees(LocalizedText("order_lost")); })) << "the player has left the page";
    EXPECT_EQ(mine().info.gold, gold);
}

// Shortly before each quarter of an hour, the client requests current prices before it pays.
TEST_F(PricesTest, AnUnchangedPriceOfSwordsIsConfirmedOnce) {
    comeHomeWith({.level = kLevel, .gems = kGems, .items = {{kSword, 1}}});
    JumpScene(SCENE_PVP);
    play(60);
    JumpScene(SCENE_PVP_FIND);
    play(400);
    engine::advanceClock(static_cast<double>(900 - engine::wallSeconds() % 900 - 9));
    refillSwords(*GameSceneManager::SharedGameSceneManager()->GetCurrentSceneLayer());
    ASSERT_TRUE(until([] { return button(LocalizedText("alertview_confirm")) != nullptr; }));
    play(30);
    tap(LocalizedText("alertview_confirm"));
    play(60);
    EXPECT_LT(mine().info.gems, kGems);
}

}  // namespace
