// Which cards may be fed, what feeding changes, and what its pages and the album remember.
#include "Classes/core/GetCardProperty.h"
#include "Classes/core/books/Books.h"
#include "Classes/core/state/CardState.h"
#include "Classes/core/state/EquipmentState.h"
#include "Classes/net/records/CardMessages.h"
#include "Classes/screens/cards/SignCardsLayer.h"
#include "Classes/screens/equipment/EquipmentUpgradeScene.h"
#include "Classes/screens/equipment/Feeding.h"
#include "Classes/screens/growth/StrengLayer.h"
#include "Classes/ui/Marks.h"
#include "tests/support/fingers.h"
#include "tests/support/sample_player.h"
#include "tests/support/sight.h"
#include "tests/support/ui_test.h"

namespace {

// Feeds cards and gear to others and checks what the stores, the pages and the album make of it.
// The fixture adds seven monsters, ids 20 to 26, to the sample player's cards as food. A test sets
// strengthenState(), puts a layer on the stage and hands it a made-up reply; cardBook() gets the
// reply first where the cards themselves have to change. The chosen cards, the place in the row of
// heads and the album's page outlive the layers, so tests drop a layer and create it anew to see
// what lasts.
constexpr std::uint32_t kHero = 2, kSpare = 6, kMonster = 20;

class StrengthenScreensTest : public UiTest {
protected:
    StrengthenScreensTest() {
        becomeSamplePlayer();
        // The level is id - 15, so card 20 has level 5 and card 26 level 11: a lower id means a
        // worse card, and the worst is fed first.
        for (std::uint32_t id = kMonster; id < kMonster + 7; ++id)
            my_card_data_manager.AddByID(id, sampleCard(id, 211011, id - 15));
    }
};

TEST_F(StrengthenScreensTest, OnlyDispensableCardsAreFed) {
    EXPECT_EQ(worstFodderFor(kHero), (Fodder{20, 21, 22, 23, 24}));
    EXPECT_EQ(worstFodderFor(20), (Fodder{21, 22, 23, 24, 25}));
    CardData& hero = *my_card_data_manager.GetByID(kHero);
    // One point short of the maximum, so the first card fills the gap and four more would be
    // wasted.
    hero.exp = static_cast<std::uint32_t>(
                   compute_card_max_exp(static_cast<int>(hero.quality), static_cast<int>(hero.star))) -
               1;
    EXPECT_EQ(worstFodderFor(kHero), Fodder{20}) << "one card is enough for the highest level";
    // Left out: a member of the team, the hero himself, and a card that doesn't exist any more.
    Fodder chosen{1, kSpare, 7, 21, 99};
    keepListed(chosen, fodderFor(kSpare));
    EXPECT_EQ(chosen, (Fodder{7, 21}));
}

TEST_F(StrengthenScreensTest, FeedingChangesWhatTheServerSends) {
    const CardData before = *my_card_data_manager.GetByID(kHero);
    // The reply also lists a card that doesn't exist, 99, and the fed hero himself: the first must
    // do no harm, and the hero must not be removed.
    StrengthenResult reply{.success = 1,
                           .card = sampleCard(kHero, before.configId, 40, before.star),
                           .consumedCardIds = {20, 99, kHero},
                           .gold = 77};
    // An empty list of skills in the reply must leave the hero's own skills in place.
    reply.card.skills.clear();
    cardBook().OnStrengResultCallback(reply);
    const CardData* after = my_card_data_manager.GetByID(kHero);
    ASSERT_TRUE(after);
    EXPECT_EQ(after->level, 40u);
    EXPECT_EQ(after->skills.size(), before.skills.size());
    EXPECT_GT(after->life, before.life);
    EXPECT_FALSE(my_card_data_manager.GetByID(20));
    EXPECT_EQ(g_my_player_info.gold, 77);
}

TEST_F(StrengthenScreensTest, CardsThatAreGoneAreNoLongerChosenAsFood) {
    // Card 999 is unknown, so the page falls back to card 1. That card can't be its own food, and
    // 500 doesn't exist, which leaves 20.
    strengthenState() = {.selectCardId = 999, .materials = {1, 20, 500}};
    stage->addChild(create<StrengLayer>());
    EXPECT_EQ(strengthenState().selectCardId, 1u);
    EXPECT_EQ(strengthenState().materials, Fodder{20});
    EXPECT_TRUE(sight::button("Strengthen"));
    my_card_data_manager.Clean();
    stage->removeAllChildren();
    stage->addChild(create<StrengLayer>());
    play(1);
    EXPECT_FALSE(sight::button("Strengthen"));
}

TEST_F(StrengthenScreensTest, ThePageShowsWhatFeedingBrings) {
    constexpr std::uint32_t kYoung = 60;
    CardData young = sampleCard(kYoung, 121014, 1);
    my_card_data_manager.AddByID(kYoung, young);
    strengthenState() = {.selectCardId = kYoung, .materials = {22, 23, 24, 25, 26}};
    const S_CardConfig& kind = *CardConfig::GetInstance()->FindCardConfig(121014);
    young.exp += static_cast<std::uint32_t>(experienceIn(strengthenState().materials));
    const int later = GetCardProperty::getCardLevel(&young, &kind);
    // Without a gain of at least one level the checks below would prove nothing.
    ASSERT_GT(later, 1);
    stage->addChild(create<StrengLayer>());
    EXPECT_TRUE(sight::sees(formatText("%d", cardStatsAt(kind, later, 1).life)));
    const auto headShows = [](int level) {
        const auto* const strip = sight::find<HeadStrip>();
        const engine::Node* const head = strip->cellAtIndex(strip->choice())->childByTag(1);
        return head->child<engine::Label>(2)->text() == formatText("%d", level);
    };
    EXPECT_TRUE(headShows(1));
    young.level = static_cast<std::uint32_t>(later);
    StrengthenResult fed{.success = 1, .card = young, .consumedCardIds = {22, 23, 24, 25, 26}};
    // The book changes the stored card before the page hears of the reply; the page still shows
    // the old level until the food has arrived.
    cardBook().OnStrengResultCallback(fed);
    sight::find<StrengLayer>()->OnStrengResultCallback(fed);
    play(0.5);
    EXPECT_TRUE(headShows(1)) << "the food is on its way";
    // The wait grows with the level reached, 1.5 seconds for each: level 4 gets 6 seconds.
    play(1.5 * later);
    EXPECT_TRUE(headShows(later));

    constexpr int kSword = 14;
    my_equip_data_manager.Clean();
    // Item 1 is the sword that grows; items 2 to 6 share kind 201 and are its food.
    for (std::uint32_t id = 1; id <= 6; ++id)
        my_equip_data_manager.AddByID(id, {.id = id, .configId = id == 1 ? kSword : 201u});
    equipUpgradeState() = {.selectEquipId = 1};
    equipSwallowState() = {.selected = {2, 3, 4, 5, 6}, .isConfirmed = true};
    const int gained = experienceOf({2, 3, 4, 5, 6});
    const auto grown = attributesOf(kSword, 1, EquipConfig::GetInstance()->GetLevel(gained, kSword));
    ASSERT_GT(grown.at(0).next, grown.at(0).now);
    stage->removeAllChildren();
    stage->addChild(create<EquipmentUpgradeScene>());
    EXPECT_TRUE(sight::sees(formatText("%d", gained)));
    EXPECT_TRUE(sight::sees(formatText("%d", grown[0].next)));
}

TEST_F(StrengthenScreensTest, TheRowOfHeadsKeepsItsPlace) {
    giveSampleGear(20);
    const auto comesBack = [this](const auto& open) {
        stage->removeAllChildren();
        stage->addChild(open());
        play(0.5);
        fingers::drag({400, 860}, {300, 860});
        play(1);
        fingers::tap({400, 860});
        const auto* strip = sight::find<HeadStrip>();
        // Both values are copied, since the strip goes with its page and has to be looked up again
        // in the new one.
        const int choice = strip->choice();
        const float place = strip->offset().x;
        // The drag goes 100 points to the left, so an offset below -50 proves that the row moved.
        EXPECT_LT(place, -50);
        EXPECT_GT(choice, 2);
        stage->removeAllChildren();
        stage->addChild(open());
        strip = sight::find<HeadStrip>();
        EXPECT_EQ(strip->choice(), choice);
        EXPECT_EQ(strip->offset().x, place);
    };
    comesBack(create<StrengLayer>);
    comesBack(create<EquipmentUpgradeScene>);
}

TEST_F(StrengthenScreensTest, ARefusalThatNamesItsReasonKeepsTheChosenFood) {
    strengthenState() = {.selectCardId = kHero, .materials = {20, 21, 22}};
    stage->addChild(create<StrengLayer>());
    // `refused` keeps its default values and so gives no reason; the page then drops the food,
    // while a refusal with inCampWar leaves it for another try.
    StrengthenResult atWar{.result = StrengthenResult::inCampWar}, refused;
    sight::find<StrengLayer>()->OnStrengResultCallback(atWar);
    EXPECT_EQ(strengthenState().materials, (Fodder{20, 21, 22}));
    sight::find<StrengLayer>()->OnStrengResultCallback(refused);
    EXPECT_TRUE(strengthenState().materials.empty()) << "the same cards would be refused again";
}

TEST_F(StrengthenScreensTest, TheAlbumOpensWhereItWasLeft) {
    holdItems({{40, 30}, {153048, 12}, {141050, 5}});
    const auto open = [this] {
        stage->removeAllChildren();
        stage->addChild(create<SignCardsLayer>());
        play(0.1);
    };
    open();
    EXPECT_TRUE(sight::sees("1/11"));
    fingers::drag({500, 500}, {150, 500});
    play(1);
    EXPECT_TRUE(sight::sees("2/11"));
    open();
    EXPECT_TRUE(sight::sees("2/11"));
    fingers::tap(*sight::button("Orange"));
    EXPECT_TRUE(sight::sees("1/2"));  // the first of two pages
    EXPECT_TRUE(sight::sees("1/8"));  // the player knows one of eight orange heroes
    // The filter "with fragments" counts only a hero's own fragments.
    fingers::tap({476, 918});
    play(0.1);
    // The 12 comes from item 153048 in the player's bag; the 30 of item 40 are not added.
    EXPECT_TRUE(sight::sees("12/160"));
    EXPECT_TRUE(sight::sees("1/1"));
}

}  // namespace
