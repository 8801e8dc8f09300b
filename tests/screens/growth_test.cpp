// What the workshops of evolving and trading show for heroes at the edges of the rules.
#include <gmock/gmock.h>

#include "Classes/core/state/CardState.h"
#include "Classes/screens/growth/EvolutionFactory.h"
#include "Classes/screens/growth/HeroTransform.h"
#include "Classes/ui/UiKit.h"
#include "tests/support/sample_player.h"
#include "tests/support/sight.h"
#include "tests/support/ui_test.h"

namespace {

using testing::IsSupersetOf;

class GrowthScreensTest : public UiTest {
protected:
    GrowthScreensTest() {
        registerUiKit();
        becomeSamplePlayer();
    }
    ~GrowthScreensTest() override {
        ResetHolder();
        resetStates();
        g_my_player_info = {};
        g_team_manager = {};
    }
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

TEST_F(GrowthScreensTest, AHeroSeesItsNextForm) {
    const struct {
        const char* who;
        std::uint32_t kind, level, star;
        std::vector<std::string> sees;  // levels now and next, price
        bool evolves;
    } cases[] = {
        {"too young", 121014, 20, 1, {"20/", " 30", "30/", " 35", "2000", "0/2"}, true},
        {"on to the next quality", 141047, 65, 3, {"65/", " 65", "65/", " 75", "90000", "1/1", "3/6"}, true},
        {"the last form", 153048, 85, 3, {"85/", " 85", "85/", " 85", "0"}, false},
        {"gone", 0, 1, 1, {"Choose a hero", "0"}, false},
    };
    holdItems({{14, 3}});
    for (const auto& one : cases) {
        SCOPED_TRACE(one.who);
        CardData card = sampleCard(70, one.kind, one.level, one.star);
        card.quality = 6;  // the record's own may be beyond the table's
        my_card_data_manager.AddByID(70, card);
        g_selected_evolution_id = 70;
        EXPECT_THAT(textsOf<EvolutionFactory>(), IsSupersetOf(one.sees));
        EXPECT_EQ(sight::button("Evolve") != nullptr, one.evolves);
    }
}

TEST_F(GrowthScreensTest, TradersShowWhatTheyHaveLearned) {
    CardData half = sampleCard(70, 153048, 20), top = sampleCard(71, 141047, 65, 3);
    half.exp += (sampleCard(0, 153048, 21).exp - half.exp) / 2;
    half.trainLevel1 = 9999;  // no row tells of it
    top.trainLevel2 = 10;
    my_card_data_manager.AddByID(70, half);
    my_card_data_manager.AddByID(71, top);
    transformState() = {.hero1Id = 70, .hero2Id = 71};
    EXPECT_THAT(textsOf<HeroTransformLayer>(), IsSupersetOf({"50.0%", "0.0%", "0%", "5.0%"}));

    my_card_data_manager.RemoveById(71);
    EXPECT_THAT(textsOf<HeroTransformLayer>(), IsSupersetOf({"50.0%", "Choose a hero", "0"}));
    EXPECT_EQ(transformState().hero2Id, 0u) << "his place is free again";
}

}  // namespace
