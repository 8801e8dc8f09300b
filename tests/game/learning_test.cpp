// Heroes are trained and their skills raised, and the results are still there after a new login.
#include "Classes/screens/cards/CardDetail.h"
#include "Classes/screens/cards/CardSkills.h"
#include "Classes/ui/Things.h"
#include "share/include/MaterialPrice.h"
#include "share/include/TrainConfig.h"
#include "tests/support/game_test.h"
#include "tests/support/possessions.h"

namespace {

// Trains a hero and raises a skill through the pages, then logs in again to see that the result
// was kept. Both tests take the hero's id from what comeHomeWith returns and read the costs from
// the game's tables instead of fixed numbers. Some steps change the server's world or its answer
// behind the client, so that a lost answer or an outdated balance can be played through.
class LearningTest : public GameTest {
protected:
    static const CardData& hero(std::uint32_t id) { return *my_card_data_manager.GetByID(id); }
    static void wait(int frames) {
        for (int i = 0; i < frames; ++i)
            frame();
    }
};

TEST_F(LearningTest, AHeroIsTrainedWhileThereAreBooks) {
    const Gains his = comeHomeWith({.gold = 5000, .items = {{21, 2}}, .cards = {{153048, 30}, {121014, 20}}});
    const std::uint32_t id = his.cards[0].id;
    const TrainConfig& table = *TrainConfig::GetInstance();
    trainCard(id);
    ASSERT_TRUE(untilScene(SCENE_CARD_TRAIN));
    tap("Train");
    ASSERT_TRUE(until([&] { return hero(id).trainLevel1 == 1; }));
    const int price = table.FindTrainLevelConfig(1)->normal_need_gold;
    EXPECT_EQ(g_my_player_info.gold, 5000 - price);
    EXPECT_EQ(heldItems(21), 1);
    EXPECT_TRUE(until([] { return sees("0.5%"); }));

    // The answer is lost, so the client can't know the result: the page shows it after the new login.
    server.answer(e_command::trainCard, [](World&, Session& session, const Message&) {
        session.player->items.erase(21);  // the books are used up, but nothing was learned
        session.refuse(1);                // the client never receives this refusal
    });
    // With the answer above in force, the server's books are gone while the client still counts
    // one; the new login brings the count to 0.
    server.befall(Mishap::hangUp, e_command::trainCard);
    tap("Train");
    ASSERT_TRUE(until([] { return heldItems(21) == 0; }));
    const std::string words = formatText(LocalizedText("train_bad_luck"), 1, nameOf(Thing::item, 21));
    EXPECT_TRUE(until([&words] { return sees(words); }));
    EXPECT_TRUE(until([] { return sees("0/1"); }));
    tap("Train");
    EXPECT_TRUE(until([] { return sees(LocalizedText("train_error_material")); }));

    // hero returns a reference into the client's card data, so a copy is kept for the comparison
    // after the new login.
    const CardData before = hero(id);
    quit();
    comeHome();
    EXPECT_EQ(textOf(hero(id)), textOf(before));
}

TEST_F(LearningTest, ASkillIsRaisedWithBoughtMaterials) {
    const Gains his = comeHomeWith({.gold = 100'000, .gems = 2000, .cards = {{153048, 60}}});
    const std::uint32_t id = his.cards[0].id;
    mark_unlocked_flag("unlock_skill_up");
    // Taken before the skill rises, because the cost belongs to the present level.
    const SkillUpgrade upgrade = upgradeOf(hero(id), 0);
    int price = 0;
    // Two materials at 10 and 5 gems, needed 3 and 4 times, would make 30 + 20 = 50. The player is
    // given none at the start, so the whole need is bought.
    for (const ItemData& item : upgrade.materials)
        price += CMaterialPrice::GetInstance()->GetMaterialPrice(item.itemId) * item.count;
    // A price of 0 would let the later comparison of gems pass without a purchase.
    ASSERT_GT(price, 0);

    JumpScene(SCENE_SKILLS);
    ASSERT_TRUE(untilScene(SCENE_SKILLS));
    wait(90);  // the rows slide in
    fingers::tap(engine::Point{320, 700});
    ASSERT_TRUE(untilScene(SCENE_SKILL_UP));
    frame();
    EXPECT_FALSE(button("Improve"));
    tap("Buy the rest");
    tap(LocalizedText("skill_level_up"));
    ASSERT_TRUE(until([&] { return hero(id).skills[0].skillLevel == 2; }));
    EXPECT_EQ(g_my_player_info.gems, 2000 - price);
    EXPECT_EQ(g_my_player_info.gold, 100'000 - upgrade.gold);
    EXPECT_TRUE(until([] { return sees("3"); }));
    wait(90);  // until the flying materials have arrived

    {
        const auto world = server.world();
        // Here just the server's balance is emptied; the client still counts 2000 - price gems and
        // has to learn of the shortage from the answer.
        world->find(g_my_player_info.playerId)->info.gems = 0;
    }
    tap("Buy the rest");
    tap(LocalizedText("skill_level_up"));
    ASSERT_TRUE(until([] { return sees(LocalizedText("buy_gift_failed_2")); }));
    EXPECT_TRUE(button(LocalizedText("goToBuy")));
    // The refused purchase must leave no materials behind.
    EXPECT_EQ(heldItems(upgrade.materials[0].itemId), 0);
    tap(LocalizedText("alertview_cancel"));
    {
        const auto world = server.world();
        MyPlayerInfo& info = world->find(g_my_player_info.playerId)->info;
        info.gems = g_my_player_info.gems = 2000;
        // Now there are gems but no gold, and both sides agree on it, so the order fails for the
        // other reason.
        info.gold = g_my_player_info.gold = 0;
    }
    tap("Buy the rest");
    tap(LocalizedText("skill_level_up"));
    confirm("EquipSkillGoldErr");
    quit();
    comeHome();
    EXPECT_EQ(hero(id).skills[0].skillLevel, 2u);
}

}  // namespace
