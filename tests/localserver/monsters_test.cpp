// What the monsters of a stage drop.
#include "localserver/Monsters.h"

#include <gtest/gtest.h>

#include <set>

#include "localserver/World.h"
#include "share/include/CardConfig.h"

// Draws the drops of a stage's last wave two hundred times without fighting, and gathers the ids
// by kind of drop. Some stages must drop only cards of a certain worth or an exact set of items,
// others must include or lack a particular crown.
TEST(MonstersTest, EachStageDropsWhatItPromises) {
    constexpr int kCard = 0, kItem = 1, kEquip = 3, kThornCrown = 211, kDrownedCrown = 213;
    const std::string config = std::string(SOURCE_FOLDER) + "assets/config/";
    World world(config);
    const TableSet::Use tables(world.tables);
    // Everything that the last wave of a stage drops in two hundred battles, by kind.
    const auto findsOn = [&config](int id) {
        std::map<int, std::set<int>> finds;
        const S_BattleConfig& stage = *BattleConfig::GetInstance()->FindBattle(id);
        for (int i = 0; i < 200; ++i) {
            BattleSetup setup;
            const auto last = static_cast<std::uint32_t>(stage.waves.size() - 1);
            addMonsters(setup, stage, last);
            drawDrops(setup, stage, last, config);
            for (const DeadDrop& pocket : setup.drops)
                for (const CardDrop& drop : pocket.card_drops)
                    finds[drop.drop_type].insert(static_cast<int>(drop.drop_item));
        }
        return finds;
    };
    const auto worthOf = [](int S_CardConfig::*worth, const std::set<int>& cards) {
        // `all_of` is true for an empty set, so a stage that drops no cards has to be ruled out
        // separately.
        return !cards.empty() && std::ranges::all_of(cards, [worth](int card) {
            return CardConfig::GetInstance()->FindCardConfig(card)->*worth > 0;
        });
    };
    EXPECT_TRUE(worthOf(&S_CardConfig::m_extra_gold, findsOn(30104101)[kCard])) << "the Henhouse";
    EXPECT_TRUE(worthOf(&S_CardConfig::m_extra_exp, findsOn(30104201)[kCard])) << "Wisp Meadow";
    // Equality demands that nothing else drops and also that each of the three turns up, which two
    // hundred battles make practically certain.
    EXPECT_EQ(findsOn(30104401)[kItem], (std::set{21, 22, 23})) << "the Book Hunt";
    // Kept in a variable so that the three checks look at the same battles.
    auto thorns = findsOn(10100611);
    EXPECT_TRUE(thorns[kItem].contains(kThornCrown));
    EXPECT_FALSE(thorns[kItem].contains(kDrownedCrown));
    EXPECT_FALSE(thorns[kEquip].empty());
    EXPECT_FALSE(findsOn(10100101)[kItem].contains(kThornCrown));
}
