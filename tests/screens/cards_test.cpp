// The card screens, with any cards and replies that the server may send.
#include "Classes/core/GetCardProperty.h"
#include "Classes/core/state/CardState.h"
#include "Classes/core/state/DetailState.h"
#include "Classes/screens/cards/CardInfoLayer.h"
#include "Classes/screens/cards/CardInfoSkillLayer.h"
#include "Classes/screens/cards/CardTrainLayer.h"
#include "Classes/screens/cards/DecomposeMenu.h"
#include "Classes/screens/cards/MyCardMenu.h"
#include "Classes/screens/cards/SellCardsMenu.h"
#include "Classes/screens/cards/SignCardsLayer.h"
#include "Classes/screens/cards/SkillLayer.h"
#include "Classes/screens/cards/SkillUpLayer.h"
#include "Classes/ui/UiKit.h"
#include "share/include/LocaleConfig.h"
#include "tests/support/fingers.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"
#include "tests/support/tap_all.h"
#include "tests/support/tells.h"
#include "tests/support/ui_test.h"

namespace {

// The largest 32-bit number becomes -1 wherever a screen converts it to int, so it tries both ends
// of a range check at once.
constexpr std::uint32_t kHuge = 0xFFFFFFFF, kHero = 153048, kSkill = 121;

class CardScreensTest : public UiTest {
protected:
    CardScreensTest() {
        registerUiKit();
        becomeSamplePlayer();
    }
    // Gives the card the wanted number of skills, all at the card's own level, and replaces the
    // last one's id by kHuge. With 4 skills that makes three of kSkill and one odd one; with 1
    // skill the odd one is all there is. The check for zero is needed because back() must not be
    // called on an empty vector.
    static void hold(CardData card, std::size_t skills) {
        card.skills.assign(skills, {.skillId = kSkill, .skillLevel = card.level});
        if (skills > 0)
            card.skills.back().skillId = kHuge;
        my_card_data_manager.AddByID(card.id, card);
    }
    // Starts from the sample player, so that whatever an earlier screen changed is reset, and then
    // adds cards that are odd in different ways: 70 has nothing but an id, 71 a strange configId,
    // 72 too much of everything, 73 neither stars nor levels, and the last one kHuge in nearly all
    // its fields. Items and money go below zero, which a screen must bear when it compares them
    // with a price.
    static void becomeOdd() {
        becomeSamplePlayer();
        hold({.id = 70}, 0);
        hold({.id = 71, .configId = 999'999, .quality = 3, .star = 1, .level = 20}, 4);
        hold({.id = 72, .configId = kHero, .quality = 6, .star = 9, .level = 10'000}, 9);
        hold({.id = 73, .configId = kHero, .quality = 3, .star = 0, .level = 0}, 1);
        hold({.id = kHuge,
              .configId = kHero,
              .life = kHuge,
              .exp = kHuge,
              .quality = kHuge,
              .star = kHuge,
              .level = kHuge,
              .trainLevel1 = kHuge,
              .trainLevel2 = kHuge,
              .trainLevel3 = kHuge},
             2);
        holdItems({{40, -7}, {static_cast<int>(kHero), -3}, {21, -1}});
        g_my_player_info.gold = -5;
        g_my_player_info.gems = -5;
    }
    // Hands the screens a reply of each kind about the given card, straight through their
    // callbacks. The replies claim success though nothing was requested, and their numbers don't
    // fit: the training slot is the card's own id, and the new skill level is kHuge.
    static void hearAll(const CardData& card) {
        const std::uint32_t id = card.id;
        CardComposeResult composed{.success = true, .card = card};
        TrainCardResult trained{.request = {.cardId = id, .trainSlot = id}, .card = card, .itemId = kHuge};
        SkillUpResult taught{.success = 1, .cardId = id, .skillId = kSkill, .skillLevel = kHuge};
        AckAddMaterial bought{};
        CardDecomposeResult brokenUp{.success = true, .cardId = id};
        SellCardResult sold{.success = true, .soldCardIds = {id, 5}};
        MyCards all{};
        hear([&](IEventObserver& screen) { screen.OnCardComposeResultCallback(composed); });
        hear([&](IEventObserver& screen) { screen.OnTrainCardCallback(trained); });
        hear([&](IEventObserver& screen) { screen.OnSkillUpCallback(taught); });
        hear([&](IEventObserver& screen) { screen.OnReqMaterialCallback(bought); });
        hear([&](IEventObserver& screen) { screen.OnCardDecomposeResultCallback(brokenUp); });
        hear([&](IEventObserver& screen) { screen.OnSellCardsMessageCallBack(sold); });
        hear([&](IEventObserver& screen) { screen.OnMyCardsCallBack(all); });
    }
    // Opens the screen twice: to tap everything, and to deliver replies that it hasn't asked for.
    template <class Screen>
    void endure(std::uint32_t id) {
        // Both rounds need the same start, since the taps of the first may have sold cards, spent
        // money or changed the selection. The shared states are filled before the screen is
        // created because a screen may read them while it is being built. An id that no card has
        // still gets a valid configId, so that the screen gets past the hero and meets the missing
        // card.
        const auto open = [this, id] {
            becomeOdd();
            const CardData* card = my_card_data_manager.GetByID(id);
            cardDetailState() = {.configId = card ? card->configId : kHero,
                                 .cardId = id,
                                 .exchangeMode = true,
                                 .enterMode = ENTER_MODE_MY_CARD,
                                 .level = id,
                                 .star = id};
            trainState().selectCardId = id;
            skillState() = {.selectCardId = id, .selectSkillId = kSkill};
            cardSkillsState().card = card ? *card : CardData{};
            stage->removeAllChildren();
            // A screen may refuse to be created, as CardInfoLayer does for an unknown hero. The
            // stage then stays empty, and the taps and replies that follow have nothing to reach.
            if (const auto screen = create<Screen>())
                stage->addChild(screen);
            play(1);
        };
        open();
        fingers::tapAll();
        open();
        // Replies about the other cards matter too, since a screen that shows one card may hear of
        // another. The call after the loop sends a card with default values.
        for (const CardData& card : my_card_data_manager.GetAllItemCopy())
            hearAll(card);
        hearAll({});
        // Gives animations and delayed actions that the replies started the time to run, so that a
        // failure in them falls within this test.
        play(4);
    }
};

TEST_F(CardScreensTest, SurviveAnyReply) {
    // The last id, 5555, is not among the cards that becomeOdd adds. Six ids on nine screens make
    // 54 calls of endure and 108 openings. There is no expectation here: the test passes if the
    // screens get through it without a crash.
    for (const std::uint32_t id : {70u, 71u, 72u, 73u, kHuge, 5555u}) {
        SCOPED_TRACE(id);
        endure<CardInfoLayer>(id);
        endure<CardInfoSkillLayer>(id);
        endure<CardTrainLayer>(id);
        endure<SkillLayer>(id);
        endure<SkillUpLayer>(id);
        endure<MyCardMenu>(id);
        endure<DecomposeMenu>(id);
        endure<SellCardsMenu>(id);
        endure<SignCardsLayer>(id);
    }
}

TEST_F(CardScreensTest, AValuableCardIsSoldAfterAWarning) {
    // The first two rows are the same kind on levels 19 and 20, so they pin down the level from
    // which the warning appears. The other two kinds need it even on level 1.
    for (const auto& [kind, level, isPrecious] :
         {std::tuple(121014u, 19u, false), {121014u, 20u, true}, {131014u, 1u, true}, {213107u, 1u, true}}) {
        SCOPED_TRACE(engine::formatText("%d on level %d", kind, level));
        // With just one card left, the tap below can't pick a different one.
        my_card_data_manager.Clean();
        my_card_data_manager.AddByID(70, sampleCard(70, kind, level));
        stage->removeAllChildren();
        beginStay();
        stage->addChild(create<SellCardsMenu>());
        play(1);
        fingers::tap(engine::Point{350, 826});
        fingers::tap(*sight::button("Sell"));
        play(0.5);
        // The number in the question shows that the tap picked the card; without this check, a
        // missed tap would look like a sale with no warning.
        EXPECT_TRUE(sight::seesFilled("Sell 1 card?"));
        EXPECT_EQ(sight::seesFilled(LocalizedText("sell_card_tipWarning")), isPrecious);
    }
}

TEST_F(CardScreensTest, ACardThatIsNoHeroShowsItsUse) {
    // Two of these kinds begin with 211 and yet have different uses, so the leading digits alone
    // don't decide the text.
    for (const auto& [kind, use] :
         {std::pair(211102u, "monster_to_sell"), {213104u, "wisp_to_feed"}, {211028u, "monster_to_feed"}}) {
        cardDetailState() = {.configId = kind};
        stage->removeAllChildren();
        stage->addChild(create<CardInfoLayer>());
        EXPECT_TRUE(sight::sees(LocalizedText(use))) << kind;
    }
}

TEST_F(CardScreensTest, ABrokenUpCardLeavesTheList) {
    my_card_data_manager.Clean();
    g_team_manager = {};
    for (const std::uint32_t id : {70u, 71u})
        hold({.id = id, .configId = 131014, .life = 1, .quality = 3, .star = 1, .level = 1}, 0);
    stage->addChild(create<DecomposeMenu>());
    play(2);
    EXPECT_EQ(sight::count<engine::TableCell>(*stage), 2);
    // The reply below reaches just the screen, so the test takes the card out of the manager
    // itself. It does so first, so that a list rebuilt on the reply finds one card and goes from
    // two cells to one.
    my_card_data_manager.RemoveById(70);
    CardDecomposeResult reply{.success = true, .cardId = 70};
    hear([&](IEventObserver& screen) { screen.OnCardDecomposeResultCallback(reply); });
    play(2);
    EXPECT_EQ(sight::count<engine::TableCell>(*stage), 1);
}

TEST_F(CardScreensTest, TheLackOfHeroesToTrainIsReportedOnce) {
    my_card_data_manager.Clean();
    stage->addChild(create<CardTrainLayer>());
    play(0.5);
    // The test must stop here if the box is missing, since the next line uses its button without a
    // check for null.
    ASSERT_TRUE(sight::sees(LocalizedText("train_error_no_card")));
    fingers::tap(*sight::button(LocalizedText("alertview_confirm")));
    play(0.5);
    // Another empty list gives the page the same reason to complain again, after the player has
    // already closed the box.
    MyCards none;
    hear([&](IEventObserver& screen) { screen.OnMyCardsCallBack(none); });
    play(0.5);
    EXPECT_FALSE(sight::sees(LocalizedText("train_error_no_card")));
}

TEST_F(CardScreensTest, ALinkedHeroIsShownWithTheLinksLevel) {
    const CardData his = sampleCard(0, 131014, 30);
    // No cardId is set, as the hero belongs to another player: the page has to work from the
    // configId and the level alone.
    cardDetailState() = {.configId = his.configId, .enterMode = ENTER_MODE_CHAT, .level = his.level};
    stage->addChild(create<CardInfoLayer>());
    EXPECT_TRUE(sight::sees("30/40"));
    // The link says nothing about skills, so the page is expected to show the fighting value of
    // this hero with all skills on level 1, and not that of the sample card.
    CardData untaught = his;
    for (SkillData& skill : untaught.skills)
        skill.skillLevel = 1;
    EXPECT_TRUE(
        sight::sees(engine::formatText("%d", static_cast<int>(GetCardProperty::getCardFighting(&untaught)))));

    cardDetailState() = {.configId = 7, .enterMode = ENTER_MODE_CHAT};
    EXPECT_EQ(create<CardInfoLayer>(), nullptr) << "a link to an unknown hero must open no page";
}

}  // namespace
