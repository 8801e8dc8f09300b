// Battles on the local server: stages, friendly fights, and fights against players nearby.
#include "localserver/Duel.h"

#include <ranges>

#include "share/include/BattleConfig.h"
#include "tests/support/served.h"

namespace {

// Answers for stages and for duels go into the same field, so won() and the checks work for both.
// A test must look at `battle` before its next request replaces it.
struct BattleServerTest : ServedTest {
    void OnBattleInfoCallBack(BattleProgress& reply) override { battle = reply; }
    void OnPVPBattleInfoCallBack(BattleProgress& reply) override { battle = reply; }
    // Places the five members of the account's first team on the field.
    std::vector<std::uint32_t> formation(const std::string& account) {
        // The field has nine places, and a 0 means that a place is empty. The members 0 to 4 go to
        // the places 0, 2, 3, 5 and 7, so that the list reads m0, 0, m1, m2, 0, m3, 0, m4, 0.
        std::vector<std::uint32_t> ids(9);
        const auto world = server.world();
        const OneTeam& team = world->findAccount(account)->teams.begin()->second;
        for (std::size_t i = 0; i < 5; ++i)
            ids[std::array{0, 2, 3, 5, 7}[i]] = team.members[i].cardId;
        return ids;
    }
    // Decided by exclusion: whoever isn't the enemy is the player.
    bool won() const { return battle.result.winner_id != battle.enemy_user_id; }

    BattleProgress battle;
};

constexpr std::uint32_t kThreeWaves = 10100105;

}  // namespace

TEST_F(BattleServerTest, AStageIsWonWaveByWaveAndBookedOnce) {
    server.world()->addVeteran("ann", "Ann");
    enter();
    const MyPlayerInfo before = server.world()->findAccount("ann")->info;
    const auto team = formation("ann");
    std::map<std::uint32_t, std::pair<std::size_t, int>> waves;  // rounds and gold of each wave
    std::map<std::uint32_t, int> kills;
    for (const std::uint32_t wave : {0, 0, 1, 1, 2, 2}) {  // each wave twice, as after a lost answer
        ask(e_command::startBattle, StartBattle{.battleId = kThreeWaves, .wave = wave, .formation = team});
        ASSERT_EQ(battle.error_code, 0u);
        ASSERT_TRUE(won()) << "a veteran on the first map";
        EXPECT_GT(battle.rounds.size(), 1u);
        // The comparison counts as 1 or 0: one boss in the last wave and none before it.
        EXPECT_EQ(battle.bosses.size(), wave == 2);
        for (const KillRecord& kill : battle.kill_record)
            if (kill.dead_card_id != 0 && !waves.contains(wave)) {
                // The record is a running number for each killer. Someone with two kills in the
                // first wave continues with 3 in the second.
                EXPECT_EQ(kill.killer_record, ++kills[kill.killer]) << "in all waves";
            }
        // The last record names the best result of any killer so far.
        EXPECT_EQ(battle.kill_record.back().killer_record, std::ranges::max(std::views::values(kills)));
        // Assigning replaces the entry, so the repeated answer doesn't add its rounds and gold a
        // second time. The names refer to the entry in the map, which lets the loop below add to
        // it. One entry of `rounds` isn't counted as a round in total_round.
        auto& [rounds, gold] = waves[wave] = {battle.rounds.size() - 1, 0};
        for (const DeadDrop& drop : battle.drops)
            for (const CardDrop& each : drop.card_drops)
                gold += each.drop_type == 2 ? static_cast<int>(each.drop_count) : 0;
    }
    EXPECT_EQ(battle.result.total_round, waves[0].first + waves[1].first + waves[2].first);
    {
        const auto world = server.world();
        const Player& ann = *world->findAccount("ann");
        // Although the last wave was requested twice, the battle, its experience and its power are
        // booked once.
        EXPECT_EQ(ann.finishedBattles.at(kThreeWaves).battleCount, 1);
        EXPECT_EQ(ann.finishedBattles.at(kThreeWaves).stars, 3);
        const S_BattleConfig& row = *BattleConfig::GetInstance()->FindBattle(kThreeWaves);
        EXPECT_EQ(ann.info.exp, before.exp + row.give_exp);
        EXPECT_EQ(ann.info.power, before.power - row.need_power);
        EXPECT_GT(waves[2].second, 0) << "the boss had some";
        EXPECT_EQ(ann.info.gold, before.gold + 2 * (waves[0].second + waves[1].second + waves[2].second))
            << "three stars must double the gold";
        EXPECT_EQ(battle.result.attr_update.gold, ann.info.gold);
        EXPECT_FALSE(battle.result.item_update.items.empty());
    }
    // A victory must not lower the stored stars. It gives three at most, so the test stores four.
    server.world()->findAccount("ann")->finishedBattles.at(kThreeWaves).stars = 4;
    for (const std::uint32_t wave : {0, 1, 2})
        ask(e_command::startBattle, StartBattle{.battleId = kThreeWaves, .wave = wave, .formation = team});
    EXPECT_EQ(server.world()->findAccount("ann")->finishedBattles.at(kThreeWaves).stars, 4);
    {
        const auto world = server.world();
        // Leaves her with 7 gold and no items. The repeated request for the last wave must report
        // this current state and not the amounts of the first answer, which is why each item below
        // has a count of 0.
        world->setPossessions(*world->findAccount("ann"), {.gold = 7});
    }
    ask(e_command::startBattle, StartBattle{.battleId = kThreeWaves, .wave = 2, .formation = team});
    EXPECT_EQ(battle.result.attr_update.gold, 7) << "what she has spent since then doesn't come back";
    EXPECT_TRUE(battle.result.new_cards.empty());
    for (const ItemData& item : battle.result.item_update.items)
        EXPECT_EQ(item.count, 0) << item.itemId;
    // Waves count from 0, so the last valid one is 2.
    ask(e_command::startBattle, StartBattle{.battleId = kThreeWaves, .wave = 3, .formation = team});
    EXPECT_NE(battle.error_code, 0u) << "there is no fourth wave";
}

TEST_F(BattleServerTest, NewPlayersWinTheFirstStageAndLoseDuels) {
    server.world()->addNewcomer("bob", "Bob");
    enter("bob");
    const auto team = formation("bob");
    int stages = 0, duels = 0;
    std::uint32_t stranger = 0;
    // Players without an account are those whom the server made up itself; the last one found
    // serves as the opponent.
    for (const auto& [id, player] : server.world()->players)
        if (player.account.empty())
            stranger = id;
    for (int i = 0; i < 10; ++i) {
        ask(e_command::startBattle, StartBattle{.battleId = 10100101, .formation = team});
        // won() adds 1 for a victory and 0 for a defeat.
        stages += won();
        ask(e_command::startFriendBattle, StartPvpBattle{.enemyId = stranger, .formation = team});
        duels += won();
    }
    // Chance may cost a newcomer two of ten stages, but a duel must not be won even once.
    EXPECT_GE(stages, 8);
    EXPECT_EQ(duels, 0);
}

TEST_F(BattleServerTest, TheFirstVictoryOverANeighbourGivesGold) {
    server.world()->addVeteran("ann", "Ann");
    enter();
    const auto gold = [this] { return server.world()->findAccount("ann")->info.gold; };
    const auto team = formation("ann");
    std::uint32_t stranger = 0;
    {
        const auto world = server.world();
        for (auto& [id, player] : world->players)
            if (player.account.empty())
                stranger = id;
        // One weak card lets Ann win each time, so that the gold depends on the rules alone.
        world->setPossessions(*world->find(stranger), {.cards = {{111001, 1}}, .teamSize = 1});
    }
    // Fights once and returns how much Ann's gold has changed.
    const auto beat = [&] {
        const int before = gold();
        ask(e_command::startNearbyBattle, ReqLBSBattle{.targetId = stranger, .formation = team});
        return gold() - before;
    };
    EXPECT_EQ(beat(), 0) << "a neighbour who wasn't found by a search brings no gold";
    // Takes the place of a search. A victory removes the stranger from this list, so the second
    // fight below pays nothing.
    server.world()->findAccount("ann")->own.of<Nearby>().unbeaten = {stranger};
    EXPECT_GT(beat(), 0);
    EXPECT_EQ(beat(), 0);
    // Makes the stranger unbeaten again before each of the 20 fights, so that the daily limit
    // alone can stop the gold. Returns how many fights paid.
    const auto beatMany = [&] {
        int paid = 0;
        for (int i = 0; i < 20; ++i) {
            server.world()->findAccount("ann")->own.of<Nearby>().unbeaten = {stranger};
            paid += beat() > 0;
        }
        return paid;
    };
    // One of the ten paid victories was used above, which leaves nine. The fights that paid
    // nothing didn't count.
    EXPECT_EQ(beatMany(), 9) << "only ten victories a day bring gold";
    // A different day starts the count anew, so 10 of the next 20 fights pay.
    server.world()->findAccount("ann")->day = 0;
    EXPECT_EQ(beatMany(), 10) << "the next day, ten victories bring gold again";
}
