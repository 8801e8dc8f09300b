// Friends on the local server: requests, the end of a friendship, gifts and their daily limits, helpers.
#include <gmock/gmock.h>

#include "Classes/net/records/PveMessages.h"
#include "engine/base/clock.h"
#include "localserver/Duel.h"
#include "localserver/Stages.h"
#include "localserver/Trade.h"
#include "share/include/FriendGift.h"
#include "share/include/GlobalConfig.h"
#include "share/include/PlayerLevelConfig.h"
#include "tests/support/asked_world.h"

using testing::ElementsAre;

namespace {

// Each helper sends one request as a player and returns the part of the reply that the tests
// compare, so a test reads as a dialogue between Ann and Bea. The tests also change the players'
// records directly, to reach a state that would take many requests, and move the engine's clock to
// start a new day.
struct FriendsServerTest : AskedWorldTest {
    static constexpr double kDay = 24 * 3600;

    // Takes a bare id rather than a player, so that an id nobody has can be tried. Success also
    // comes as an `ErrorNo`, with the code `friendRequestSent`.
    std::uint32_t askToBeFriends(Player& player, std::uint32_t id) {
        return ask<ErrorNo>(player, e_command::addFriend, AddFriend{.playerId = id}).code;
    }
    // `player` accepts the request that `other` sent before. The tests expect 0 for success, 1
    // when the own list is full and 4 when there was no request.
    std::uint32_t accept(Player& player, const Player& other) {
        return ask<AgreeAddFriendResult>(player, e_command::acceptFriend,
                                         AgreeAddFriend{.playerId = idOf(other)})
            .result;
    }
    // A failed assertion leaves only this helper; the calling test goes on without the friendship.
    void befriend() {
        askToBeFriends(ann, idOf(bea));
        ASSERT_EQ(accept(bea, ann), 0u);
    }
    // Every refusal becomes false, so a test has to make clear by its setup which rule is meant.
    bool gives(Player& player, const Player& other) {
        return ask<GivePowerToFriendResult>(player, e_command::givePower,
                                            GivePowerToFriend{.playerId = idOf(other)})
                   .result == 0;
    }
    bool takes(Player& player, const Player& other) {
        return ask<ReceivePowerFromFriendResult>(player, e_command::acceptPower,
                                                 ReceivePowerFromFriend{.playerId = idOf(other)})
                   .result == 0;
    }
    // Returns the raw code, because the reason matters here: 0 is sent, 1 not a friend, 3 the
    // day's limit, 4 an item that isn't wished for.
    std::uint32_t sends(Player& player, const Player& other, std::uint32_t item) {
        return ask<GiveFriendItemResult>(player, e_command::giveItem,
                                         GiveFriendItem{.playerId = idOf(other), .itemId = item})
            .result;
    }
    // Power grows with the time since `powerTimeBase`. Setting the base to now keeps that growth
    // out of the sums, so call this after moving the clock and right before the power is compared.
    static void tire(Player& player) {
        player.info.power = 20;
        player.info.powerTimeBase = static_cast<std::int32_t>(engine::wallSeconds());
    }
    // Counts the friends in the server's reply, not in the player's record, so the request is
    // tested too.
    std::size_t friendsOf(Player& player) {
        return ask<FriendsList>(player, e_command::getFriends, FriendsList{}).friends.size();
    }

    // These refer to the world's own records: what a test writes here is what the server sees.
    // They must stay valid while a test adds more players.
    Player& ann = world.addNewcomer("ann", "Ann");
    Player& bea = world.addNewcomer("bea", "Bea");
};

TEST_F(FriendsServerTest, AFriendshipNeedsBothPlayers) {
    EXPECT_EQ(askToBeFriends(ann, 7), noSuchPlayer);
    EXPECT_EQ(askToBeFriends(ann, idOf(ann)), notOneself);
    EXPECT_EQ(accept(bea, ann), 4u) << "a request that wasn't sent can't be accepted";
    EXPECT_EQ(askToBeFriends(ann, idOf(bea)), friendRequestSent);
    EXPECT_EQ(askToBeFriends(ann, idOf(bea)), friendRequestAlreadySent);
    // A request alone makes no friendship; both lists change only when it is accepted.
    EXPECT_EQ(friendsOf(ann), 0u);
    EXPECT_EQ(accept(bea, ann), 0u);
    EXPECT_EQ(friendsOf(ann), 1u);
    EXPECT_EQ(friendsOf(bea), 1u);
    EXPECT_EQ(askToBeFriends(ann, idOf(bea)), friendFailed);

    // The reply names the friend who was removed, or 0 if there was none.
    const auto part = [this] {
        return ask<DelFriend>(bea, e_command::deleteFriend, DelFriend{.playerId = idOf(ann)}).playerId;
    };
    EXPECT_EQ(part(), idOf(ann));
    // Bea ended the friendship, yet Ann's list is empty too: one side is enough to end it for
    // both.
    EXPECT_EQ(friendsOf(ann), 0u);
    EXPECT_EQ(part(), 0u);
}

TEST_F(FriendsServerTest, CrossedRequestsAreBothAnswered) {
    askToBeFriends(ann, idOf(bea));
    askToBeFriends(bea, idOf(ann));
    // Drops the messages about the two requests, so that the search below finds only what the
    // acceptance causes.
    world.news.clear();
    EXPECT_EQ(accept(bea, ann), 0u);
    // Bea's own request to Ann is settled by her acceptance, so the server must send Ann a new
    // list of requests, now empty.
    const auto told = std::ranges::find_if(world.news, [this](const auto& news) {
        return news.first == idOf(ann) && news.second.command == e_command::friendRequests;
    });
    ASSERT_NE(told, world.news.end()) << "her page may be open";
    EXPECT_TRUE(told->second.as<FriendsList>().friends.empty());
    EXPECT_EQ(accept(ann, bea), 0u) << "a late tap on the old request must succeed";
}

TEST_F(FriendsServerTest, AFullListTakesNoFriend) {
    const int most = PlayerLevelConfig::GetInstance()->GetLevelFriendMaxCount(bea.info.level);
    // The request must come before the list is filled, since a full list refuses new requests.
    askToBeFriends(ann, idOf(bea));
    // Writes the entries directly: `operator[]` adds an empty entry for each id, and only their
    // number counts here.
    for (int i = 0; i < most; ++i)
        bea.friends[100'000 + static_cast<std::uint32_t>(i)];
    EXPECT_EQ(accept(bea, ann), 1u);
    // Ann's first request is still open, but the full list is reported rather than
    // `friendRequestAlreadySent`.
    EXPECT_EQ(askToBeFriends(ann, idOf(bea)), theirFriendsAreFull);
    EXPECT_EQ(askToBeFriends(bea, idOf(ann)), ownFriendsAreFull);
    // One free place is enough. The refused acceptance has left the request open, so Ann needn't
    // ask again.
    bea.friends.erase(100'000);
    EXPECT_EQ(accept(bea, ann), 0u);
}

TEST_F(FriendsServerTest, PowerIsGivenAndTakenOnceADay) {
    EXPECT_FALSE(gives(ann, bea)) << "no friends yet";
    befriend();
    // Three days in a row show that both limits, for giving and for taking, start anew each day.
    for (int day = 0; day < 3; ++day) {
        SCOPED_TRACE(day);
        EXPECT_TRUE(gives(ann, bea));
        EXPECT_FALSE(gives(ann, bea));
        tire(bea);
        EXPECT_TRUE(takes(bea, ann));
        // A gift is worth 2 power: 20 + 2 = 22.
        EXPECT_EQ(bea.info.power, 22);
        EXPECT_FALSE(takes(bea, ann));
        engine::advanceClock(kDay);
    }
    // This gift isn't taken on its day. On the next day Bea takes it and Ann gives another, which
    // uses up Bea's one take of that day, so the new gift waits as well.
    gives(ann, bea);
    engine::advanceClock(kDay);
    tire(bea);
    EXPECT_TRUE(takes(bea, ann)) << "yesterday's gift waits";
    EXPECT_TRUE(gives(ann, bea));
    EXPECT_FALSE(takes(bea, ann)) << "only one gift a day can be taken";
    engine::advanceClock(kDay);
    tire(bea);
    EXPECT_TRUE(takes(bea, ann)) << "the second gift must wait until the next day";
}

TEST_F(FriendsServerTest, DailyCountsAreResetAtMidnight) {
    const auto left = [this] {
        return ask<RemainGiveReceiveFriendPowerCount>(ann, e_command::getPowerCounters,
                                                      RemainGiveReceiveFriendPowerCount{})
            .giveCount;
    };
    const std::uint32_t most = left();
    ASSERT_EQ(most, 10u);
    // Goes one friend beyond the limit: with 10 a day, the rounds 0 to 9 succeed and round 10 must
    // fail, both for giving and for taking.
    for (std::uint32_t i = 0; i < most + 1; ++i) {
        Player& other = world.addNewcomer(engine::formatText("a%d", i), engine::formatText("A%d", i));
        // Both sides of the friendship are written by hand, because gifts go in both directions
        // below.
        ann.friends[idOf(other)];
        other.friends[idOf(ann)];
        EXPECT_EQ(gives(ann, other), i < most);
        gives(other, ann);
        tire(ann);
        EXPECT_EQ(takes(ann, other), i < most);
    }
    // The refused eleventh gift must not be counted: the number is unsigned and would wrap around
    // below 0.
    EXPECT_EQ(left(), 0u);
    // A step of 24 hours crosses midnight once, at whatever hour the test starts.
    engine::advanceClock(kDay);
    EXPECT_EQ(left(), most);
}

TEST_F(FriendsServerTest, AGrantedWishComesByMail) {
    constexpr std::uint32_t kIron = 51, kHorn = 127;
    befriend();
    // Replaces Bea's whole list of wishes. It has three places, and 0 marks an empty one.
    const auto wishFor = [this](std::vector<std::uint32_t> ids) {
        return ask<SetMyRequestItemsResult>(bea, e_command::setWishes,
                                            PlayerRequestItems{.itemIds = std::move(ids)});
    };
    EXPECT_EQ(wishFor({7'777'777, 0, 0}).result, 1u);
    // The empty place stays in the middle; the server doesn't move the wishes together.
    EXPECT_THAT(wishFor({kIron, 0, kHorn}).wishes.itemIds, ElementsAre(kIron, 0, kHorn));
    EXPECT_EQ(sends(ann, bea, 76), 4u) << "not wished for";
    EXPECT_EQ(sends(ann, world.players.begin()->second, kIron), 1u);
    // Compared with the number before, since a newcomer may have mails already.
    const std::size_t mails = bea.mails.size();
    ASSERT_EQ(sends(ann, bea, kIron), 0u);
    ASSERT_EQ(bea.mails.size(), mails + 1);
    // The newest mail is at the front, and it bears the name of the giver.
    EXPECT_EQ(bea.mails.front().sender, "Ann");
    // Read after the gift was sent but before the annex is taken, so the difference is what the
    // annex brings.
    const std::int32_t before = bea.items[kIron];
    ask<AckMailAnnex>(bea, e_command::takeMailAnnex, ReqMailAnnex{.mailId = bea.mails.front().mailId});
    EXPECT_EQ(bea.items[kIron], before + FriendGift::GetInstance()->FindFriendGift(kIron)->count);

    // Starts at 1 because the iron has already used one of the gifts Bea may receive today.
    for (int i = 1; i < GlobalConfig::GetInstance()->FindByKeyAsInt("receive_gift_times"); ++i)
        EXPECT_EQ(sends(ann, bea, kHorn), 0u);
    EXPECT_EQ(sends(ann, bea, kHorn), 3u);
    engine::advanceClock(kDay);
    int given = 0;  // gifts to players who wish for them
    // Each pass sends to the current wisher, and the body then makes the next one, until a gift is
    // refused. Everybody gets only one gift, so the limit that ends the loop is Ann's for giving,
    // not the one for receiving. The 99 ends the loop if no refusal comes.
    for (Player* wisher = &bea; given < 99 && sends(ann, *wisher, kHorn) == 0; ++given) {
        wisher = &world.addNewcomer(engine::formatText("w%d", given), engine::formatText("W%d", given));
        // Only Ann's side is written; that is enough for sending an item.
        ann.friends[idOf(*wisher)];
        ask<SetMyRequestItemsResult>(*wisher, e_command::setWishes, PlayerRequestItems{.itemIds = {kHorn}});
    }
    EXPECT_EQ(given, GlobalConfig::GetInstance()->FindByKeyAsInt("give_gift_times"));
}

TEST_F(FriendsServerTest, TheServersOwnPlayersAcceptAndWish) {
    // Relies on the world's first player having no account, which the next line checks.
    const std::uint32_t id = world.players.begin()->first;
    ASSERT_TRUE(world.find(id)->account.empty());
    EXPECT_EQ(askToBeFriends(ann, id), friendRequestSent);
    // The reply is the usual one for a request, but the friendship exists at once, with no
    // acceptance by hand.
    EXPECT_EQ(friendsOf(ann), 1u);
    const auto wishes =
        ask<AckPlayerRequestItems>(ann, e_command::getWishes, ReqPlayerRequestItems{.playerId = id})
            .wishes.itemIds;
    ASSERT_EQ(wishes.size(), 3u);
    EXPECT_EQ(sends(ann, *world.find(id), wishes[0]), 0u);
}

// The client keeps a list of helpers for several battles, so a helper's bonus must stay as listed even if he
// has another leader now.
TEST_F(FriendsServerTest, AHelpersBonusIsThatOfTheListSentBefore) {
    const S_BattleConfig& stage = *BattleConfig::GetInstance()->FindBattle(10100101);
    const S_FriendPushConfig& points = GlobalConfig::GetInstance()->GetFriendPushConfig();
    const int forTraveller = points.friendPointAwardWithRandomFriend;
    befriend();
    const auto offer = ask<PushBattleFriend>(ann, e_command::getHelpers);
    // The friend brings the points of a random player times a factor; the random player brings the
    // plain points.
    for (const auto& [promised, expected] :
         {std::pair(offer.friends.at(0), forTraveller * points.friendPointMultiplyWithFriend),
          {offer.randomPlayers.at(0), forTraveller}}) {
        Player& helper = *world.find(promised.playerId);
        // From here on neither the helper's team nor Ann's list of friends agrees with the offer.
        // For the random player the `erase` finds nothing and does no harm.
        world.setPossessions(helper, {.cards = {{131014, 50, 3}}, .teamSize = 1});  // a new leader
        ann.friends.erase(promised.playerId);
        const Help help = helpIn(stage, ann, promised.leaderCard.id);
        EXPECT_EQ(help.bonusKind, promised.bonusKind);
        EXPECT_EQ(help.bonusValue, promised.bonusValue);
        const int before = ann.info.friendPoints;
        // The helper is named by the id of the promised leader card alone, which he no longer
        // leads with. The server has to recognise it from the offer it sent, and the points must
        // still be those of a friend or a random player as listed.
        const auto fight = ask<BattleProgress>(ann, e_command::startBattle,
                                               StartBattle{.battleId = 10100101,
                                                           .formation = formationOf(ann.teams.at(TEAM_PVE)),
                                                           .helperCardId = promised.leaderCard.id});
        EXPECT_EQ(fight.attr_add.add_point, expected);
        EXPECT_EQ(ann.info.friendPoints, before + expected);
    }
}

TEST_F(FriendsServerTest, TheStrongestFriendsAreOfferedAsHelpers) {
    // With the veteran there are 61 friends for 43 places, so the server has to choose.
    for (int i = 0; i < 60; ++i)
        ann.friends[idOf(world.addNewcomer("", ""))];
    // Added last, so that the first place in the offer can't come from the order of adding.
    Player& strongest = world.addVeteran("", "");
    ann.friends[idOf(strongest)];
    const auto offer = ask<PushBattleFriend>(ann, e_command::getHelpers);
    ASSERT_EQ(offer.friends.size(), 43u);  // the page shows up to 48 helpers, five of them random players
    EXPECT_EQ(offer.friends[0].playerId, idOf(strongest));
}

}  // namespace
