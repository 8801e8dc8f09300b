// What the local server gives newcomers and veterans: enough to try the workshops, but not for every order.
#include <gtest/gtest.h>

#include <set>

#include "engine/base/random.h"
#include "localserver/Answers.h"
#include "localserver/Trade.h"
#include "share/include/EquipComposeConfig.h"
#include "share/include/TaskConfig.h"
#include "tests/support/possessions.h"

namespace {

// Creates a veteran or a newcomer and sends real requests for them, to see which workshop orders
// their first possessions allow. The helpers find the cards and gear that a request must name,
// send it and say whether the first reply tells of success. The requests change the player, so
// their order matters: what one order uses up is gone for the next.
struct SamplePlayersTest : testing::Test {
    static std::uint32_t cardOf(const Player& player, std::uint32_t configId, std::uint32_t star) {
        // Returns the first match, or 0 if the player has no such hero with that many stars.
        for (const auto& [id, card] : player.cards)
            if (card.configId == configId && card.star == star)
                return id;
        return 0;
    }
    bool gets(Player& player, e_command command, const auto& record) {
        Session session{.player = &player};
        answers.give(world, session, message(command, record));
        return tellsSuccess(session.replies.at(0));
    }
    bool evolves(Player& player, std::uint32_t configId, std::uint32_t star) {
        return gets(player, e_command::evolve, Evolve{.cardId = cardOf(player, configId, star)});
    }
    bool makes(Player& player, int recipe) {
        EquipComposeRequst request{.equipId = recipe};
        for (const S_ComposeEquipUnit& unit :
             EquipComposeConfig::GetInstance()->GetComposeByID(recipe)->units) {
            // Items are not listed in the request, so their count starts at 0 and nothing is
            // added. For gear with a count of 2, `left` is 2 and then 1 at the first two matches,
            // and further ones are passed over. It only falls at a match, because the id is
            // compared first.
            int left = unit.type == S_ComposeEquipUnit::kItem ? 0 : unit.count;
            for (const auto& [id, equip] : player.equips)
                if (static_cast<int>(equip.configId) == unit.id && left-- > 0)
                    request.materialEquipIds.push_back(static_cast<std::int32_t>(id));
        }
        return gets(player, e_command::composeEquip, request);
    }

    // Veterans get some random heroes: always the same ones in these tests.
    const bool isSeeded = (engine::seedRandom(7), true);
    // Must stay below `isSeeded`: members are built in order, and the seed has to be set before
    // the world draws anything.
    World world{std::string(SOURCE_FOLDER) + "assets/config/"};
    TableSet::Use tables{world.tables};
    Answers answers;
};

}  // namespace

TEST_F(SamplePlayersTest, AVeteranCanTryEveryWorkshop) {
    Player& player = world.addVeteran("bea", "Bea");
    EXPECT_LE(player.cards.size(), static_cast<std::size_t>(player.info.cardBagSize));
    EXPECT_LE(player.equips.size(), static_cast<std::size_t>(player.info.equipBagSize));
    AckTranslateCardAttr trade;
    trade.hero1.id = cardOf(player, 151014, 2);
    trade.hero2.id = cardOf(player, 143083, 1);
    EXPECT_TRUE(gets(player, e_command::transformCards, trade));
    // The same order is sent twice, for the hero that was just transformed.
    const TrainCard life{.cardId = trade.hero1.id, .trainType = 2, .trainSlot = 1};
    EXPECT_TRUE(gets(player, e_command::trainCard, life));
    EXPECT_FALSE(gets(player, e_command::trainCard, life)) << "the only book has been used up";
    EXPECT_TRUE(evolves(player, 131014, 3));
    EXPECT_FALSE(evolves(player, 141001, 1)) << "a stone short";
    EXPECT_FALSE(evolves(player, 123083, 3)) << "no twin";
    EXPECT_TRUE(makes(player, 23));
    EXPECT_FALSE(makes(player, 13)) << "too little ore";
    std::set<int> held;
    for (const TaskData& task : player.tasks)
        held.insert(static_cast<int>(task.taskId));
    const CTaskConfig& tasks = *CTaskConfig::GetInstance();
    // Follows the chain of successors from each held task until it ends with 0. No later link may
    // be held too, since the player gets there by finishing the earlier ones.
    for (const int id : held)
        for (int next = tasks.GetTaskConfig(id)->Task_Next; next != 0;
             next = tasks.GetTaskConfig(next)->Task_Next)
            EXPECT_FALSE(held.contains(next)) << "its reward would be given twice: " << next;
}

TEST_F(SamplePlayersTest, ANewPlayersLettersHoldTheMaterials) {
    Player& player = world.addNewcomer("ann", "Ann");
    // Fails before the letters are emptied and succeeds afterwards, which shows that the materials
    // come from them.
    EXPECT_FALSE(makes(player, 13));
    for (const MailStruct& mail : player.mails) {
        EXPECT_EQ(mail.content.find(" Keep them"), std::string::npos)
            << "the letter expires too early to advise keeping things in it";
        // Hands over the contents directly, without requests to open the letters.
        world.give(player, mail.annex.cells);
    }
    // The meal consists of all cards that give extra experience.
    Strengthen meal{.cardId = cardOf(player, 111001, 1)};
    for (const auto& [id, card] : player.cards)
        if (kindOf(card)->m_extra_exp > 0)
            meal.materialCardIds.push_back(id);
    EXPECT_TRUE(gets(player, e_command::strengthen, meal));
    EXPECT_TRUE(makes(player, 13));
    // Gold and items stay as the letters and the orders above left them. Only the heroes are
    // replaced, so that a lack of twins can't be the reason for a refusal.
    world.setPossessions(player, {.gold = player.info.gold, .items = player.items, .cards = {{111001, 20}}});
    EXPECT_TRUE(evolves(player, 111001, 1)) << "the letter's stones must be enough to evolve the hero";
}
