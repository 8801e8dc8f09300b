// The pages "Evolve", "Trade" and "Strengthen", for heroes at the limits of the rules.
#include <gmock/gmock.h>

#include "Classes/core/state/CardState.h"
#include "Classes/net/records/CardMessages.h"
#include "Classes/screens/growth/EvolutionCardsLayer.h"
#include "Classes/screens/growth/EvolutionFactory.h"
#include "Classes/screens/growth/HeroTransform.h"
#include "Classes/screens/growth/HeroTransformSelect.h"
#include "Classes/screens/growth/StrengLayer.h"
#include "Classes/screens/growth/SwallowCardMenu.h"
#include "Classes/ui/UiKit.h"
#include "share/include/LocaleConfig.h"
#include "tests/support/fingers.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"
#include "tests/support/sight.h"
#include "tests/support/ui_test.h"

namespace {

using testing::IsSupersetOf;

// Puts cards and items into the state that the growth pages share, opens a page on the stage and
// checks what the player would see. The pages take their hero from g_selected_evolution_id,
// transformState() or strengthenState(), so a test fills these before it creates the page. Server
// replies are handed straight to the listening pages with hear(), and their effect is read back
// from my_card_data_manager. textsOf() reads a page as it stands when it is added, while open()
// lets a second pass first.
class GrowthScreensTest : public UiTest {
protected:
    GrowthScreensTest() {
        registerUiKit();
        becomeSamplePlayer();
    }
    // Clears the stage first, so that the new page is the only one there and the searches in sight
    // cannot find a button of the page before.
    template <class Screen>
    Screen& open() {
        stage->removeAllChildren();
        const auto screen = create<Screen>();
        stage->addChild(screen);
        play(1);
        return *screen;
    }
    // Gathers whole label texts, so "20/" and " 30" count as two entries when a page draws them in
    // two labels. The page stays on the stage afterwards, which lets a test look for its buttons
    // too.
    template <class Screen>
    std::vector<std::string> textsOf() {
        stage->removeAllChildren();
        const auto screen = create<Screen>();
        stage->addChild(screen);
        std::vector<std::string> texts;
        sight::visit(*screen, [&texts](Node& node) {
            if (auto* label = dynamic_cast<Label*>(&node); label && !label->text().empty())
                texts.push_back(label->text());
        });
        return texts;
    }
};

// The button depends on whether a next form exists, not on whether the player can pay for it: the
// hero at level 20 of 30 with 0 of 2 cards still has "Evolve", the one in his last form has not.
// IsSupersetOf matches each expected text with a label of its own, so "65/" given twice needs two
// such labels.
TEST_F(GrowthScreensTest, AHeroSeesItsNextForm) {
    const struct {
        const char* who;
        std::uint32_t kind, level, star;
        // The level and the highest level, before and after evolving; the price; how many of the needed cards
        // and items the player has.
        std::vector<std::string> sees;
        bool evolves;
    } cases[] = {
        {"too young", 121014, 20, 1, {"20/", " 30", "30/", " 35", "2000", "0/2"}, true},
        {"on to the next quality", 141047, 65, 3, {"65/", " 65", "65/", " 75", "90000", "1/1", "3/6"}, true},
        {"the last form", 153048, 85, 3, {"85/", " 85", "85/", " 85", "0"}, false},
        {"gone", 0, 1, 1, {"Choose a hero", "0"}, false},
    };
    // These three are the 3 in "3/6" of the second case.
    holdItems({{14, 3}});
    for (const auto& one : cases) {
        SCOPED_TRACE(one.who);
        // Each case puts its card under id 70, the id that is selected. Kind 0 stands for a hero
        // who is gone, and the page then asks for a choice.
        CardData card = sampleCard(70, one.kind, one.level, one.star);
        card.quality = 6;  // a record's quality may be higher than any in the table
        my_card_data_manager.AddByID(70, card);
        g_selected_evolution_id = 70;
        EXPECT_THAT(textsOf<EvolutionFactory>(), IsSupersetOf(one.sees));
        EXPECT_EQ(sight::button("Evolve") != nullptr, one.evolves);
    }
}

TEST_F(GrowthScreensTest, TradersShowWhatTheyHaveLearned) {
    CardData half = sampleCard(70, 153048, 20), top = sampleCard(71, 141047, 65, 3);
    // Adds half the distance between the experience of level 20 and that of level 21, which the
    // page has to show as "50.0%".
    half.exp += (sampleCard(0, 153048, 21).exp - half.exp) / 2;
    half.trainLevel1 = 9999;  // beyond the last row of the training table
    top.trainLevel2 = 10;
    my_card_data_manager.AddByID(70, half);
    my_card_data_manager.AddByID(71, top);
    transformState() = {.hero1Id = 70, .hero2Id = 71};
    EXPECT_THAT(textsOf<HeroTransformLayer>(), IsSupersetOf({"50.0%", "0.0%", "0%", "5.0%"}));

    my_card_data_manager.RemoveById(71);
    // transformState() still names hero 71 here. The page has to notice while it is being built
    // that his card is missing, and write 0 back into the shared state.
    EXPECT_THAT(textsOf<HeroTransformLayer>(), IsSupersetOf({"50.0%", "Choose a hero", "0"}));
    EXPECT_EQ(transformState().hero2Id, 0u) << "a hero who is gone must leave his place empty";
}

TEST_F(GrowthScreensTest, ARaisedTwinIsConsumedOnlyAfterAQuestion) {
    my_card_data_manager.RemoveById(2);  // hero 2 is of the same kind, and would be consumed instead
    my_card_data_manager.AddByID(70, sampleCard(70, 141047, 65, 3));
    my_card_data_manager.AddByID(71, sampleCard(71, 141047, 40));
    // The second case of the first test shows that this hero needs one card and six of item 14.
    // With six in hand, the twin at level 40 is the one material whose use is in question.
    holdItems({{14, 6}});
    g_selected_evolution_id = 70;
    open<EvolutionFactory>();
    fingers::tap(*sight::button("Evolve"));
    play(1);
    EXPECT_TRUE(sight::sees(
        formatText(LocalizedText("evolve_uses_raised"), CardConfig::GetInstance()->GetName(141047), 40)));
}

// Cards and replies may contain any numbers.
TEST_F(GrowthScreensTest, NoRecordBreaksThePages) {
    // Fits into 32 bits without a sign, but is above 2'147'483'647, so it does not fit into a
    // signed int.
    constexpr std::uint32_t kHuge = 4'000'000'000;
    // Takes a regular card of level 1 and overwrites its numbers, so that sampleCard() is never
    // asked for an impossible level. The resize cuts the list of skills or fills it up with the
    // unknown skill 987'654.
    const auto wild = [](std::uint32_t kind, std::uint32_t level, std::uint32_t star, std::uint32_t quality,
                         std::uint32_t exp, std::size_t skills) {
        CardData card = sampleCard(70, kind, 1);
        card.level = level;
        card.star = star;
        card.quality = quality;
        card.exp = card.trainLevel1 = card.trainLevel2 = card.trainLevel3 = exp;
        card.skills.resize(skills, {.skillId = 987'654, .skillLevel = kHuge});
        return card;
    };
    const CardData cards[] = {wild(999'999, 1, 1, 1, 0, 4),
                              wild(0, 0, 0, 0, 0, 0),
                              wild(153048, 0, 0, 0, 0, 0),
                              wild(153048, 10'000, 200, 6, kHuge, 9),
                              wild(141047, kHuge, kHuge, kHuge, kHuge, 9),
                              wild(211011, 20, 3, 20, 5, 1),
                              wild(121014, 30, 3, 2, 0, 2)};
    holdItems({{11, -5}, {12, -5}, {13, -5}, {14, -5}, {15, -5}});
    for (const CardData& card : cards) {
        SCOPED_TRACE(formatText("kind %d, level %d", card.configId, card.level));
        // Begins each round with the sample player again, because the replies of the round before
        // change his cards and his purse.
        becomeSamplePlayer();
        my_card_data_manager.AddByID(70, card);
        CardData food = card;
        // Adds five copies with the ids 71 to 75, the same ids that the meal below names as
        // materials.
        for (food.id = 71; food.id < 76; ++food.id)
            my_card_data_manager.AddByID(food.id, food);
        g_selected_evolution_id = 70;
        transformState() = {.hero1Id = 70, .hero2Id = 2};
        const StrengthenState meal{.selectCardId = 70, .materials = {71, 72, 73, 74, 75}};
        strengthenState() = meal;
        open<EvolutionCardsLayer>();
        open<HeroTransSelectMenu>();
        open<SwallowCardMenu>();

        // Sets the meal again, so that StrengLayer starts with five materials whatever the pages
        // opened in between did to the shared state.
        strengthenState() = meal;
        // The consumed ids mix one real material, 71, with 0, the fed hero himself and an id that
        // nobody has. Hero 70 must survive being named in his own meal.
        StrengthenResult fed{.success = 1, .card = card, .consumedCardIds = {0, 70, 71, 999}, .gold = kHuge};
        open<StrengLayer>();
        hear([&fed](IEventObserver& screen) { screen.OnStrengResultCallback(fed); });
        play(3);
        EXPECT_TRUE(my_card_data_manager.GetByID(70));

        EvolveResult evolved{.success = 1,
                             .card = card,
                             .consumedCardIds = {0, 70, 72, -1},
                             .itemCounts = {{.itemId = -3, .count = -3}},
                             .gold = kHuge};
        open<EvolutionFactory>();
        // The same reply comes twice, so the second one names cards that the first has already
        // dealt with.
        for (int i = 0; i < 2; ++i)
            hear([&evolved](IEventObserver& screen) { screen.OnEvolutionResultCallback(evolved); });
        play(3);
        EXPECT_TRUE(my_card_data_manager.GetByID(70)) << "the evolved hero must not be removed as material";

        // Only the first hero is filled in. The second remains a card without an id, which the
        // check for id 0 below is about.
        AckTranslateCardAttr traded{.gems = -7, .hero1 = card};
        open<HeroTransformLayer>();
        hear([&traded](IEventObserver& screen) { screen.OnCardTransformCallback(traded); });
        play(3);
        EXPECT_FALSE(my_card_data_manager.GetByID(0)) << "a card without an id must not be stored";
    }
}

}  // namespace
