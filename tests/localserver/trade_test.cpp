// Costs are taken completely or not at all, and the data of features is kept separately.
#include "localserver/Trade.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// Checks that paying a cost is a single step, and that features keep separate records in a player.
// The cost test first tries payments that must fail, proves that nothing was taken, then pays one
// that succeeds and follows its effects into the teams. The feature test uses two small record
// types to show that writing one leaves the other alone.
struct TradeTest : testing::Test {
    World world{std::string(SOURCE_FOLDER) + "assets/config/"};
    TableSet::Use tables{world.tables};
    Player& player = world.addNewcomer("ann", "Ann");
};

// A sample feature record. It has a default value, a name of its own and a function that hands its
// member to whatever reads or writes it.
struct Tower {
    int floor = 1;
    static constexpr const char* kName = "tower";
    static bool fields(auto& io, auto& record) { return io(record.floor); }
};
struct League {
    int round = 5;
    static constexpr const char* kName = "league";
    static bool fields(auto& io, auto& record) { return io(record.round); }
};

ItemData item(int id, int count) {
    return {.itemId = id, .count = count};
}

}  // namespace

TEST_F(TradeTest, ACostIsTakenCompletelyOrNotAtAll) {
    const Gains his = world.setPossessions(player, {.gold = 100,
                                                    .gems = 10,
                                                    .items = {{51, 3}},
                                                    .cards = {{121014, 20}, {111001}, {111014}},
                                                    .equips = {{13}, {14}},
                                                    .teamSize = 2});
    const std::uint32_t leader = his.cards[0].id, member = his.cards[1].id, spare = his.cards[2].id;
    const std::uint32_t ring = his.equips[0].id;
    // The second member wears the ring, so paying with it later must also take it off.
    player.teams[1].members[1].equips.equipIds[4] = ring;
    EXPECT_EQ(player.cards[leader].level, 20u);

    // Several costs pair something affordable with something lacking, to catch a partial payment.
    // Entries for the same item are added up: 2 and 2 of item 51 make 4, but he has 3. Negative
    // amounts, a card named twice and unknown ids such as 77 are refused as well.
    const std::pair<Cost, Lack> refusals[] = {
        {{.gold = 101}, Lack::gold},
        {{.gold = -1}, Lack::gold},
        {{.gold = 1, .gems = 11}, Lack::gems},
        {{.honor = 1}, Lack::honor},
        {{.gold = 1, .items = {item(51, 2), item(51, 2)}}, Lack::items},
        {{.items = {item(52, 1)}}, Lack::items},
        {{.items = {item(51, -1)}}, Lack::items},
        {{.gold = 1, .cards = {spare, spare}}, Lack::cards},
        {{.items = {item(51, 1)}, .cards = {spare, 77}}, Lack::cards},
        {{.cards = {spare}, .equips = {ring, 77}}, Lack::equips},
    };
    for (const auto& [cost, lack] : refusals)
        EXPECT_EQ(take(player, cost), lack);
    EXPECT_EQ(player.info.gold, 100);
    EXPECT_EQ(player.items[51], 3);
    EXPECT_EQ(player.cards.size(), 3u);

    // Spends exactly all the gold and all of item 51, as 2 + 1 = 3, so having just enough must
    // suffice.
    EXPECT_EQ(take(player, {.gold = 100,
                            .gems = 4,
                            .items = {item(51, 2), item(51, 1)},
                            .cards = {leader, spare},
                            .equips = {ring}}),
              Lack::nothing);
    EXPECT_EQ(player.info.gold, 0);
    EXPECT_EQ(player.info.gems, 6);
    // countsOf takes the item ids from the cost but reports what is left, here 0, and not the
    // count passed in.
    EXPECT_THAT(countsOf(player, {item(51, 1)}), ElementsAre(item(51, 0)));
    EXPECT_EQ(player.equips.size(), 1u);
    // Cards that were taken leave the teams, and another member becomes the leader.
    for (const auto& [type, team] : player.teams) {
        EXPECT_EQ(team.leaderCardId, member);
        // The place of the leader who was taken stays empty as 0; the other member doesn't move up
        // into it.
        EXPECT_EQ(team.members[0].cardId, 0u);
    }
    EXPECT_FALSE(isWorn(player, ring));
}

TEST_F(TradeTest, FeaturesStoreTheirDataSeparately) {
    player.own.of<Tower>().floor = 7;
    player.own.of<League>().round = 2;
    // Looks the player up again by id, which shows that the value is in the world's record.
    EXPECT_EQ(world.find(static_cast<std::uint32_t>(player.info.playerId))->own.of<Tower>().floor, 7);
    EXPECT_EQ(player.own.of<League>().round, 2);
    // A new player starts with the default floor and not with the 7 set for Ann.
    EXPECT_EQ(world.addNewcomer("bea", "Bea").own.of<Tower>().floor, 1);
}
