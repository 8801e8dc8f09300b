// Teams on the local server: which heroes and which gear are allowed.
#include <gtest/gtest.h>

#include "localserver/Answers.h"
#include "localserver/Trade.h"

// Sends a series of teams to the server's answering code and checks the result code of each, then
// looks at what the player's teams and gear have become. The first case is accepted and the rest
// are refused, so the state at the end must still be that of the first case. The later checks on
// worn gear depend on this order.
TEST(TeamAnswersTest, OnlyAllowedTeamsAndGearAreSaved) {
    World world{std::string(SOURCE_FOLDER) + "assets/config/"};
    const TableSet::Use tables{world.tables};
    const Answers answers;
    Player& player = world.addNewcomer("ann", "Ann");
    const auto ask = [&](e_command command, const auto& record) {
        // Each request gets a new session, so reply 0 belongs to this request; at() throws if
        // there was no answer.
        Session session{.player = &player};
        answers.give(world, session, message(command, record));
        return session.replies.at(0);
    };
    const Gains his = world.setPossessions(player, {.level = 39,
                                                    .cards = {{111014}, {111001}, {121014}},
                                                    .equips = {{11}, {21}, {41}, {10013}},
                                                    .teamSize = 2});
    using Worn = std::vector<std::uint32_t>;
    // The ids given to the pieces, in the order listed above: e[0] is the 11, e[1] the 21, e[2]
    // the 41 and e[3] the 10013.
    std::vector<std::uint32_t> e;
    for (const EquipData& equip : his.equips)
        e.push_back(equip.id);
    // Result 13 stands for gear that clashes, 1 for gear or heroes that can't be used at all. In
    // the last case the cards have different ids, but 111014 and 121014 count as the same hero.
    struct {
        const char* what;
        std::uint32_t second;  // the team's second card
        Worn first, other;
        std::uint32_t result;
    } cases[] = {
        {"a knife and a vest", his.cards[1].id, {e[0], e[2]}, {e[1]}, 0},
        {"two weapons", his.cards[1].id, {e[0], e[1]}, {}, 13},
        {"one knife for two", his.cards[1].id, {e[0]}, {e[0]}, 13},
        {"a plan", his.cards[1].id, {e[3]}, {}, 1},
        {"somebody else's", his.cards[1].id, {4711}, {}, 1},
        {"the same hero twice", his.cards[2].id, {}, {}, 1},
    };
    for (const auto& each : cases) {
        const OneTeam team{.teamType = 1,
                           .leaderCardId = his.cards[0].id,
                           .members = {{.cardId = his.cards[0].id, .equips = {.equipIds = each.first}},
                                       {.cardId = each.second, .equips = {.equipIds = each.other}}}};
        EXPECT_EQ(ask(e_command::setTeam, team).as<SetTeamResult>().result, each.result) << each.what;
    }
    // Refused teams change nothing. Until the player's level opens the second team, it is the same as the
    // first. Worn gear can't be sold.
    EXPECT_TRUE(isWorn(player, e[0]));
    EXPECT_EQ(player.teams[2].members[0].equips.equipIds, player.teams[1].members[0].equips.equipIds);
    // The plan e[3] isn't worn, yet it stays too: one worn piece refuses the whole sale.
    EXPECT_TRUE(ask(e_command::sellEquips, SellEquip{.equipIds = {e[0], e[3]}})
                    .as<SellEquipResult>()
                    .soldEquipIds.empty());
}
