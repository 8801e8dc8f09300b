// The local server's arena.
#include <gmock/gmock.h>

#include "engine/base/clock.h"
#include "localserver/Arena.h"
#include "localserver/Duel.h"
#include "share/include/CardAttributeFormula.h"
#include "tests/support/served.h"

using testing::ElementsAre;

namespace {

// ask() sends a request, and the callback for its answer copies the answer into a field, where the
// test reads it. A field keeps its value until the next answer of that kind, so a test can still
// use `own` after other requests. The tests change the server's world directly to reach rare
// situations, and move the clock instead of waiting.
struct ArenaServerTest : ServedTest {
    void OnAckSelfRankInfoCallback(AckSelfRankInfo& reply) override { own = reply; }
    void OnAckPVPMatchCallback(AckPVPMatch& reply) override { rival = reply; }
    void OnPVPBattleInfoCallBack(BattleProgress& reply) override { battle = reply; }
    void OnAckReceiveSeasonAwardCallback(AckReceiveSeasonAward& reply) override { award = reply; }
    void OnAckFillPvpSwordCallback(AckFillPvpSword& reply) override { filled = reply; }
    void OnAckPVPRankListCallback(AckRankList& reply) override { ranking = reply.players; }

    // The accounts must exist before the login, which enters as Ann unless a test names another
    // account.
    ArenaServerTest() {
        server.world()->addVeteran("ann", "Ann");
        server.world()->addVeteran("bob", "Bob");
        enter();
    }
    static Player& ann(World& world) { return *world.findAccount("ann"); }
    // Writes the rival into Ann's record, so a test can attack a chosen player without a search.
    void attack(std::uint32_t playerId) {
        arenaOf(ann(*server.world())).rivalId = playerId;
        arenaOf(ann(*server.world())).hasRival = true;
        // Kept in a variable so that the world's handle is gone before ask(). Written inside the
        // call, the temporary would live until the request is done.
        const auto formation = defenceFormation(ann(*server.world()));
        ask(e_command::startPvpBattle, StartPvpBattle{.enemyId = playerId, .formation = formation});
    }
    // Claims the reward of the season that has ended, and advances the clock to the end of the next season.
    // Returns what the next season pays.
    AckSelfRankInfo playASeason() {
        // A chest is waiting at the first visit already, so there is something to claim. The claim
        // tells how long the new season lasts, the clock moves by exactly that time, and the last
        // request makes the server settle the season. The result is a copy, which later answers
        // don't change.
        ask(e_command::getOwnRank);
        ask(e_command::claimSeasonAward);
        engine::advanceClock(award.nextSeconds);
        ask(e_command::getOwnRank);
        return own;
    }

    AckSelfRankInfo own;
    AckPVPMatch rival;
    BattleProgress battle;
    AckReceiveSeasonAward award;
    AckFillPvpSword filled;
    std::vector<RankPlayerInfoData> ranking;
};

}  // namespace

TEST_F(ArenaServerTest, TheRankingIsSortedByPoints) {
    ask(e_command::getOwnRank);  // the first visit may bring attacks, which change the ranking
    ask(e_command::getRankList, ReqRankList{.from = 0, .to = 99});
    // Equal points would count as sorted too, so this makes sure that the list really has
    // something to sort.
    EXPECT_GT(ranking.front().rankValue, ranking.back().rankValue);
    EXPECT_TRUE(std::ranges::is_sorted(ranking, std::greater(), &RankPlayerInfoData::rankValue));
    // Ranks count from zero: Ann's rank is both her index in a list that starts at 0 and the rank
    // in her entry.
    EXPECT_EQ(ranking.at(static_cast<std::size_t>(own.rank)).name, "Ann");
    EXPECT_EQ(ranking.at(static_cast<std::size_t>(own.rank)).rank, own.rank);
}

TEST_F(ArenaServerTest, OnlyARivalThatReplacesAnotherCostsGold) {
    ask(e_command::getOwnRank);
    // Returns the price of a search: the gold before it, less the gold that the answer reports. It
    // also checks that the new rival differs from the last one.
    const auto search = [this] {
        const int before = server.world()->findAccount("ann")->info.gold;
        const std::uint32_t last = rival.enemyId;
        ask(e_command::findOpponent);
        EXPECT_NE(rival.enemyId, last);
        EXPECT_FALSE(rival.cards.empty());
        return before - static_cast<int>(rival.gold);
    };
    // The first search replaces nobody and is free. The second gives up a rival who hasn't been
    // fought, and costs matchGold.
    EXPECT_EQ(search(), 0);
    EXPECT_GT(own.matchGold, 0);
    EXPECT_EQ(search(), own.matchGold);
    attack(rival.enemyId);
    EXPECT_EQ(server.world()->findAccount("ann")->items[own.swordItemId], own.swordCount - 1);
    EXPECT_EQ(search(), 0) << "after a fight";
    // Once changeSeconds have passed the rival has expired, so there is nobody to replace.
    engine::advanceClock(rival.changeSeconds);
    EXPECT_EQ(search(), 0) << "when the time for an attack is over";
    enter();
    EXPECT_EQ(search(), 0) << "after a login: the client may not have got the last answer";
}

TEST_F(ArenaServerTest, ADefeatCostsPointsAndBringsAShield) {
    std::uint32_t bob = 0;
    int before = 0;
    {
        const auto world = server.world();
        Player& victim = *world->findAccount("bob");
        // A single weak card makes Ann's victory certain.
        world->setPossessions(victim, {.cards = {{111001, 1}}, .teamSize = 1});
        victim.info.pvpScore = before = 1500;
        bob = static_cast<std::uint32_t>(victim.info.playerId);
    }
    ask(e_command::getOwnRank);
    attack(bob);
    EXPECT_NE(battle.result.winner_id, bob);
    const auto world = server.world();
    Player& victim = *world->findAccount("bob");
    EXPECT_LT(victim.info.pvpScore, before);
    EXPECT_GT(arenaOf(victim).shieldUntil, engine::wallSeconds());
    ASSERT_EQ(arenaOf(victim).reports.size(), 1u);
    EXPECT_EQ(arenaOf(victim).reports[0].data.name, "Ann");
    // The change is signed: Bob's report holds the points he lost as a negative number.
    EXPECT_EQ(arenaOf(victim).reports[0].data.rankChange, victim.info.pvpScore - before);
    EXPECT_EQ(battle.result.attr_update.pvpScore, ann(*world).info.pvpScore);
}

TEST_F(ArenaServerTest, AWeakPlayerIsAttackedOnce) {
    // With this team she loses to whoever attacks, which the report below confirms.
    server.world()->setPossessions(ann(*server.world()), {.cards = {{111001, 1}}, .teamSize = 1});
    ask(e_command::getOwnRank);
    {
        const auto world = server.world();
        ArenaRecord& arena = arenaOf(ann(*world));
        ASSERT_EQ(arena.reports.size(), 1u);
        EXPECT_FALSE(arena.reports[0].data.isWin);
        // Without a new day the second visit might bring no attack simply because today's is over,
        // and the shield would not be tested.
        arena.day = 0;  // as after midnight, while her shield lasts
    }
    ask(e_command::getOwnRank);
    EXPECT_EQ(arenaOf(ann(*server.world())).reports.size(), 1u)
        << "a player with a shield must not be attacked";
}

TEST_F(ArenaServerTest, ANewcomerIsAttackedOnlyAfterHisFirstVisit) {
    {
        const auto world = server.world();
        // With everybody else under a shield, Bob is the one player left who could be offered. As
        // he has no points before his first visit, the search must come back empty.
        for (auto& [id, player] : world->players)
            arenaOf(player).shieldUntil = engine::wallSeconds() + 100;
        Player& bob = *world->findAccount("bob");
        arenaOf(bob).shieldUntil = 0;
        bob.info.pvpScore = 0;
    }
    ask(e_command::findOpponent);
    EXPECT_TRUE(rival.cards.empty());
    enter("bob");
    // This first visit gives Bob his points, and from then on Ann can find him.
    ask(e_command::getOwnRank);
    EXPECT_GT(own.score, 0);
    enter();
    ask(e_command::findOpponent);
    EXPECT_EQ(rival.name, "Bob");
}

TEST_F(ArenaServerTest, ASeasonPaysOnce) {
    ask(e_command::getOwnRank);
    // Zero seconds mean that a season has ended and its chest can be claimed.
    EXPECT_EQ(own.seasonSeconds, 0u);
    const int gold = server.world()->findAccount("ann")->info.gold;
    ask(e_command::claimSeasonAward);
    // The answer holds the player's gold after the reward, not the amount of the reward.
    EXPECT_EQ(static_cast<int>(award.gold), gold + own.seasonGold);
    // Pieces and books arrive in one list, with an entry for each.
    EXPECT_EQ(std::ssize(award.itemIds), own.seasonPieces + own.seasonBooks);
    EXPECT_GT(award.nextSeconds, 0u);
    // The second claim must bring the error and no other answer.
    EXPECT_THAT(ask(e_command::claimSeasonAward), ElementsAre(e_command::errorNo));
}

TEST_F(ArenaServerTest, BattlesAfterASeasonsEndDontChangeItsReward) {
    const AckSelfRankInfo ended = playASeason();
    EXPECT_EQ(ended.seasonSeconds, 0u);
    // Changed after playASeason() has made the server settle the season, so the promised reward
    // must stay as it is. The points count for the new season, whose gold is therefore higher.
    ann(*server.world()).info.pvpScore = 4000;  // as after many victories
    ask(e_command::getOwnRank);
    EXPECT_EQ(own.seasonGold, ended.seasonGold);
    EXPECT_EQ(own.seasonGems, ended.seasonGems);
    const int gold = ann(*server.world()).info.gold;
    ask(e_command::claimSeasonAward);
    EXPECT_EQ(static_cast<int>(award.gold), gold + ended.seasonGold);
    EXPECT_GT(award.nextGold, ended.seasonGold) << "the next season knows of them";
}

TEST_F(ArenaServerTest, AnUnopenedChestComesByLetter) {
    const AckSelfRankInfo ended = playASeason();
    // Removes letters about earlier chests, so that the one counted below belongs to `ended`.
    ann(*server.world()).mails.clear();
    engine::advanceClock(7 * 86'400);
    ask(e_command::getOwnRank);
    EXPECT_EQ(own.seasonSeconds, 0u) << "the new one waits";
    const auto world = server.world();
    const std::vector<MailStruct>& mails = ann(*world).mails;
    // Checked before the search, whose result may be used only if there is such a letter.
    ASSERT_EQ(std::ranges::count(mails, "The arena's chest", &MailStruct::title), 1);
    const auto mail = std::ranges::find(mails, "The arena's chest", &MailStruct::title);
    // Adds up all cells of a kind, so it doesn't matter how the letter divides the reward.
    const auto count = [&mail](std::uint32_t kind) {
        int sum = 0;
        for (const MailAccessoryCell& thing : mail->annex.cells)
            sum += thing.kind == kind ? static_cast<int>(thing.count) : 0;
        return sum;
    };
    EXPECT_EQ(count(giftGold), ended.seasonGold);
    EXPECT_EQ(count(giftGems), ended.seasonGems);
    EXPECT_EQ(count(giftItems), ended.seasonPieces + ended.seasonBooks);
}

TEST_F(ArenaServerTest, EachSeasonPaysPlayersWhoNeverOpenTheArena) {
    constexpr int kSeasons = 4, kDays = 7;
    ask(e_command::getOwnRank);
    ann(*server.world()).mails.clear();
    // The 28 days end four seasons. With the chest that waits from the start this makes five: each
    // new chest sends the one before it by letter, which gives four letters, and the fifth stays
    // in the arena. The daily request has nothing to do with the arena, so seasons must advance
    // without a visit.
    for (int day = 0; day < kSeasons * kDays; ++day) {
        engine::advanceClock(86'400);
        ask(e_command::getFriends);
    }
    EXPECT_EQ(std::ranges::count(ann(*server.world()).mails, "The arena's chest", &MailStruct::title),
              kSeasons)
        << "and the latest waits in the arena";
    ask(e_command::getOwnRank);
    EXPECT_EQ(own.seasonSeconds, 0u);
}

TEST_F(ArenaServerTest, ARivalWithANewShieldCannotBeAttacked) {
    ask(e_command::getOwnRank);
    ask(e_command::findOpponent);
    // The shield comes after the search, so the server must check it again when the battle starts.
    // The refusal may cost neither a sword nor points.
    arenaOf(*server.world()->find(rival.enemyId)).shieldUntil = engine::wallSeconds() + 100;
    const int swords = ann(*server.world()).items[own.swordItemId], score = own.score;
    attack(rival.enemyId);
    EXPECT_NE(battle.error_code, 0u);
    EXPECT_EQ(ann(*server.world()).items[own.swordItemId], swords);
    EXPECT_EQ(ann(*server.world()).info.pvpScore, score);
    const int gold = ann(*server.world()).info.gold;
    ask(e_command::findOpponent);
    EXPECT_EQ(static_cast<int>(rival.gold), gold) << "the next search is free";
}

TEST_F(ArenaServerTest, RevengeIsPossibleForTheOldestReport) {
    ReqRevengeBattle revenge;
    {
        const auto world = server.world();
        Player &me = ann(*world), &enemy = *world->findAccount("bob");
        world->setPossessions(me, {.items = {{125, 1}}, .cards = {{153048, 90, 5}}, .teamSize = 1});
        world->setPossessions(enemy, {.cards = {{111001, 1}}, .teamSize = 1});
        const auto id = static_cast<std::uint32_t>(enemy.info.playerId);
        // The newest report stands first, so the oldest is at the back. The test fills the list
        // with 30 victories and turns the last into a defeat, which the request finds by its time
        // of 7. The revenge adds a report in front and pushes out the very one being avenged, so a
        // victory must be at the back afterwards.
        arenaOf(me).reports.assign(30, {.enemyId = id, .data = {.isWin = 1}});  // the server keeps no more
        arenaOf(me).reports.back().data = {.isWin = 0, .time = 7};
        revenge = {.battle = {.enemyId = id, .formation = defenceFormation(me)}, .timeAgo = 7};
    }
    ask(e_command::startRevenge, revenge);
    EXPECT_NE(battle.result.winner_id, revenge.battle.enemyId);
    EXPECT_EQ(arenaOf(ann(*server.world())).reports.back().data.isWin, 1) << "the new report took its place";
}

TEST_F(ArenaServerTest, TheArenaUsesTheGearOfItsOwnTeam) {
    const auto world = server.world();
    Player& player = ann(*world);
    const Gains his =
        world->setPossessions(player, {.cards = {{121014, 20}}, .equips = {{13}, {14}}, .teamSize = 1});
    const std::uint32_t bare = defencePower(player);
    // The same card wears different gear in two teams. Gear in team 1 must leave the defence
    // unchanged, while gear in team 2 raises it by exactly its own strength.
    player.teams[1].members[0].equips.equipIds[0] = his.equips[0].id;
    EXPECT_EQ(defencePower(player), bare);
    player.teams[2].members[0].equips.equipIds[0] = his.equips[1].id;
    EXPECT_EQ(defencePower(player), bare + static_cast<std::uint32_t>(ShareGetEquipFighting(his.equips[1])));
    // The type chooses the team whose gear counts: TEAM_PVE gives the first piece, TEAM_PVP the
    // second.
    for (const auto& [type, worn] : {std::pair(TEAM_PVE, his.equips[0]), {TEAM_PVP, his.equips[1]}})
        EXPECT_THAT(fightersInFormation(player, {his.cards[0].id}, type)[0].equips, ElementsAre(worn));
}

TEST_F(ArenaServerTest, SwordsAreFilledUpAtARisingPrice) {
    ask(e_command::getOwnRank);
    ask(e_command::refillSwords);
    // The results are 0 for refilled, 1 for too few gems and 2 for swords that are already
    // complete.
    EXPECT_EQ(filled.result, 2) << "a full set of swords can't be refilled";
    const int gems = server.world()->findAccount("ann")->info.gems;
    ann(*server.world()).items[own.swordItemId] = 0;
    ask(e_command::refillSwords);
    EXPECT_EQ(filled.result, 0);
    EXPECT_EQ(filled.swordCount, own.swordMax);
    // `own` isn't updated by a refill, so it still holds the price that was paid. The answer
    // already names the next, higher one.
    EXPECT_EQ(filled.gems, gems - own.refillPrice);
    EXPECT_GT(filled.refillPrice, own.refillPrice);
    ann(*server.world()).items[own.swordItemId] = 0;
    ann(*server.world()).info.gems = 0;
    ask(e_command::refillSwords);
    EXPECT_EQ(filled.result, 1);
    EXPECT_EQ(filled.swordCount, 0);
}
