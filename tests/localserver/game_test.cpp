// The client's network code against the local server: all messages, login, gifts, power, lost connections.
#include <gmock/gmock.h>

#include "engine/base/clock.h"
#include "share/include/CardFormula.h"
#include "tests/support/any_record.h"
#include "tests/support/served.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The client's callbacks copy each reply into a field, and the tests compare the fields after an
// exchange. `heard` lists the commands that arrived, in their order. A field keeps its old value
// when no reply comes, so where that matters a test looks at `heard` or at what `ask` returns as
// well.
struct GameServerTest : ServedTest {
    // `world()` holds the server as long as its result lives. Here it is a temporary, so the
    // server is free again after this statement.
    GameServerTest() { server.world()->addVeteran("ann", "Ann"); }

    void OnLoginCallBack(LoginResult& reply) override { login = reply; }
    void OnRegisterInfoCallBack(RegisterResult& reply) override { registered = reply.result; }
    void OnPlayInfoCallBack(MyPlayerInfo& reply) override { info = reply; }
    void OnMyCardsCallBack(MyCards& reply) override { cards = reply.cards; }
    void OnMyBattleTeamManagerCallBack(MyTeams& reply) override { teams = reply.teams; }
    void OnMailListCallback(AckMailList& reply) override { mails = reply.mails; }
    void OnReceiveMailAnnexCallback(AckMailAnnex& reply) override { annex = reply; }
    void OnQuestErrorCallback(ErrorNo& reply) override { error = reply.code; }
    void OnServerRecordCallback(UserDefineSets& reply) override { settings = reply.settings; }

    LoginResult login;
    // No result expected below is negative, so -1 shows that no reply has come yet.
    int registered = -1;
    MyPlayerInfo info;
    std::vector<CardData> cards;
    std::vector<OneTeam> teams;
    std::vector<MailStruct> mails;
    AckMailAnnex annex;
    std::uint32_t error = 0;
    std::vector<UserDefine> settings;
};

}  // namespace

TEST_F(GameServerTest, ALoginBringsAllPossessions) {
    enter();
    // Forgets the replies to the login, so that the count below covers only the requests of this
    // test.
    heard.clear();
    // These requests have no body; the ones sent one by one below carry a record, even if it is
    // empty.
    const e_command empty[] = {e_command::getCards,           e_command::getPlayerInfo,
                               e_command::getItems,           e_command::getEquips,
                               e_command::getCardRecord,      e_command::getLotteryPool,
                               e_command::getTasks,           e_command::getFieldsWithReward,
                               e_command::getFinishedBattles, e_command::getMails,
                               e_command::getServerRecords,   e_command::getBattleTeam,
                               e_command::getChatInfo,        e_command::getTeams};
    for (const e_command command : empty)
        send(command);
    for (const std::uint32_t mode : {4, 5})
        send(e_command::getLotteryMode, GetLotteryModeInfo{.mode = mode});
    send(e_command::getFriends, FriendsList());
    send(e_command::getFriendRequests, FriendsList());
    send(e_command::getPowerBuyCount, PowerBuyCount());
    send(e_command::getPowerCounters, RemainGiveReceiveFriendPowerCount());
    send(e_command::getMonthCard, AckMonthlyAwardLastDay());
    exchange();
    // One reply for each request: 14 without a body, 2 lottery modes and 5 with a record.
    EXPECT_EQ(heard.size(), 21u);
    EXPECT_THAT(complaints, IsEmpty());

    EXPECT_EQ(info.name, "Ann");
    ASSERT_GT(cards.size(), 20u);
    EXPECT_LE(cards.size(), static_cast<std::size_t>(info.cardBagSize));
    const auto world = server.world();  // while it lives, `compute_card_level` uses the server's tables
    // The client computes the level from the experience, the quality and the star, and must get
    // the level that the server sent.
    for (const CardData& card : cards)
        EXPECT_EQ(compute_card_level(static_cast<int>(card.exp), static_cast<int>(card.quality),
                                     static_cast<int>(card.star)),
                  static_cast<int>(card.level))
            << card.configId;
    ASSERT_EQ(teams.size(), 2u);
    // Each member must refer to a card that was sent too. It also means that a veteran's first
    // team has no open place, since that would have the card id 0.
    for (const CardEquips& member : teams[0].members)
        EXPECT_NE(std::ranges::find(cards, member.cardId, &CardData::id), cards.end());
}

TEST_F(GameServerTest, EveryMessageArrivesComplete) {
    enter();
    // Removes the requests of the login from the server's record, so that `received` and `sent`
    // can be compared by index.
    server.takeRequests();
    RecordFiller filler(3);
    std::vector<Message> sent;
    std::vector<e_command> told;
    // Calls the lambda once for each kind of request, with its record type as `R`.
    visitRequests([&]<class R>(e_command command) {
        // The usual answer is replaced by one that does nothing. Otherwise the made-up contents
        // could change the world or end the session before all requests have arrived.
        server.answer(command, [](World&, Session&, const Message&) {});
        sent.push_back(message(command, filler.make<R>()));
        client.sendMsgToServer(command, sent.back().body);
    });
    const auto received = server.takeRequests();
    ASSERT_EQ(received.size(), sent.size());
    for (std::size_t i = 0; i < sent.size(); ++i) {
        EXPECT_EQ(received[i].command, sent[i].command);
        // The bodies are compared as they were sent, so a lost or added byte is noticed.
        EXPECT_EQ(received[i].body, sent[i].body);
    }
    heard.clear();
    // The other direction: the server sends one message of each reply type, and the client must
    // call its callbacks in the same order.
    visitReplies([&]<class R>(e_command command) {
        told.push_back(command);
        server.world()->sendToAll(message(command, filler.make<R>()));
    });
    exchange();
    EXPECT_EQ(heard, told);
}

TEST_F(GameServerTest, EveryRequestIsAnswered) {
    enter();
    // `markMailRead` is the one request here that must stay without a reply. For the others an
    // error message counts as an answer too.
    const auto check = [&](e_command command, std::vector<e_command> replies) {
        if (command == e_command::markMailRead)
            EXPECT_THAT(replies, IsEmpty());
        else
            EXPECT_FALSE(replies.empty()) << static_cast<int>(command);
    };
    visitRequests([&]<class R>(e_command command) {
        enter();  // some requests end the session
        // `R()` is a record with default values, so even a request that makes little sense must
        // get an answer.
        check(command, ask(command, R()));
    });
    // The last request visited may have ended the session.
    enter();
    // These commands are sent by number and without a record.
    for (const int command : {59,  73,  77,  79,  81,  99,  117, 123, 133, 148, 152, 155, 159, 163, 167,
                              171, 175, 186, 188, 192, 196, 198, 202, 206, 212, 216, 222, 229, 242, 250,
                              262, 264, 266, 268, 270, 272, 277, 279, 281, 285, 287, 301, 303})
        check(static_cast<e_command>(command), ask(static_cast<e_command>(command)));
}

// In another order, a friend who has just been removed would be back in the client's list.
TEST_F(GameServerTest, PushedMessagesKeepTheirOrderAmongAnswers) {
    enter();
    {
        const auto world = server.world();  // holds the server, so that both requests arrive together
        // Cleo has an empty account. Such a player accepts a request at once, which makes the
        // server push a list of friends between the two answers.
        const auto stranger = static_cast<std::uint32_t>(world->addNewcomer("", "Cleo").info.playerId);
        send(e_command::addFriend, AddFriend{.playerId = stranger});
        send(e_command::deleteFriend, DelFriend{.playerId = stranger});
        // Lets the client work on both requests while the server is still held; it can answer only
        // after the block ends.
        client.processMsg();
    }
    heard.clear();
    exchange();
    // In order: the answer to the request for friendship, the pushed list with Cleo in it, and the
    // answer to the deletion.
    EXPECT_THAT(heard, ElementsAre(e_command::errorNo, e_command::friendsList, e_command::friendDeleted));
}

TEST_F(GameServerTest, ANewcomerRegistersAndIsRemembered) {
    // A connection without a login gets only an error.
    EXPECT_THAT((connect(), ask(e_command::getCards)), ElementsAre(e_command::errorNo));
    enter("device-1");
    // 1 means that the account has no player yet; after the registration the same login gives 0.
    EXPECT_EQ(login.result, 1);
    const auto registerAs = [this](const char* account, const char* name) {
        ask(e_command::registerPlayer, Register{.account = account, .name = name, .heroChoice = 112036});
        return registered;
    };
    // The name belongs to the veteran. A refused name leaves the account free, so the next
    // attempts can still succeed.
    EXPECT_EQ(registerAs("device-1", "Ann"), 1);
    EXPECT_EQ(registerAs("device-1", "a moderator"), 3);
    EXPECT_EQ(registerAs("device-1", "Bea"), 0);
    // The name is free, but the account has its player now.
    EXPECT_EQ(registerAs("device-1", "Cleo"), 2);
    ask(e_command::setServerRecord, UserDefine{.key = "tutorialsScene", .value = "4"});
    enter("device-1");  // on a new connection
    EXPECT_EQ(login.result, 0);
    ask(e_command::getPlayerInfo);
    ask(e_command::getServerRecords);
    ask(e_command::getTeams);
    ask(e_command::getCards);
    EXPECT_EQ(info.name, "Bea");
    ASSERT_EQ(settings.size(), 1u);
    EXPECT_EQ(settings[0].value, "4");
    // The hero chosen at the registration must lead the first team. The team names the card by its
    // own id, so the card is looked up to compare its `configId`.
    const auto leader = std::ranges::find(cards, teams.at(0).leaderCardId, &CardData::id);
    ASSERT_NE(leader, cards.end());
    EXPECT_EQ(leader->configId, 112036u);
    EXPECT_EQ(std::ranges::count(teams[0].members, 0u, &CardEquips::cardId), 3) << "two places are open";
}

TEST_F(GameServerTest, ChangesAreKeptAfterTheNextLogin) {
    Gains his;
    {
        // The block releases the server before the client speaks to it; while `world` lives, no
        // request is answered.
        const auto world = server.world();
        // Replaces what Ann owns and keeps the ids of the new cards, which the request below
        // needs.
        his = world->setPossessions(*world->findName("Ann"), {.gold = 900, .cards = {{111014}, {213098}}});
    }
    enter();
    ask(e_command::strengthen, Strengthen{.cardId = his.cards[0].id, .materialCardIds = {his.cards[1].id}});
    // The new login and the two requests bring the state from the server, so the test doesn't rely
    // on what the client remembers.
    enter();
    ask(e_command::getCards);
    ask(e_command::getPlayerInfo);
    // The second card was used up as material, and the strengthening cost 10 gold: 900 - 10 = 890.
    ASSERT_EQ(cards.size(), 1u);
    EXPECT_GT(cards[0].level, 1u);
    EXPECT_EQ(info.gold, 890);
}

TEST_F(GameServerTest, ALettersGiftIsGivenOnce) {
    // With no older mails, `mails[0]` is surely the one sent below.
    server.world()->findName("Ann")->mails.clear();
    enter();
    heard.clear();
    const int gold = server.world()->findName("Ann")->info.gold;
    {
        const auto world = server.world();
        // Kind 3 is gold, as the sum below shows. The mail is sent without any request of the
        // client.
        world->sendMail(*world->findName("Ann"), "Gold", "for you", {{.kind = 3, .count = 500}});
    }
    exchange();
    // Only a notice is pushed; the client has to ask for the mails themselves.
    EXPECT_THAT(heard, ElementsAre(e_command::newMail));
    ask(e_command::getMails);
    ASSERT_EQ(mails.size(), 1u);
    // The same mail is opened twice. The first time gives result 0 and the gold, the second time
    // result 1, and the gold stays at 500 more than before.
    for (const int result : {0, 1}) {
        ask(e_command::takeMailAnnex, ReqMailAnnex{.mailId = mails[0].mailId});
        EXPECT_EQ(annex.result, result);
        EXPECT_EQ(server.world()->findName("Ann")->info.gold, gold + 500);
    }
}

TEST_F(GameServerTest, PowerGrowsAndIsSoldWithinLimits) {
    enter();
    // Moves the base of the power's growth into the past, as if the power had been spent
    // `secondsAgo`.
    const auto spend = [this](int power, int secondsAgo) {
        const auto world = server.world();
        MyPlayerInfo& mine = world->findName("Ann")->info;
        mine.power = power;
        mine.powerTimeBase = static_cast<int>(engine::wallSeconds()) - secondsAgo;
    };
    // A point grows in 300 seconds: 650 seconds give 2 points, so 10 becomes 12. The other 50
    // seconds aren't lost but stay between `powerTimeBase` and the server's time.
    spend(10, 650);
    ask(e_command::getPlayerInfo);
    EXPECT_EQ(info.power, 12);
    // The tolerance allows for seconds that pass while the test runs.
    EXPECT_NEAR(info.serverTime - info.powerTimeBase, 50, 2);
    const int gems = info.gems;
    for (int i = 0; i < 2; ++i)
        EXPECT_THAT(ask(e_command::buyPower), ElementsAre(e_command::buyPowerResult));
    ask(e_command::getPlayerInfo);
    EXPECT_EQ(info.power, 120);
    EXPECT_THAT(ask(e_command::buyPower), ElementsAre(e_command::errorNo))
        << "power can't be bought when it is full";
    // Makes room for more power, so that the third purchase isn't refused for being full.
    spend(10, 0);
    EXPECT_THAT(ask(e_command::buyPower), ElementsAre(e_command::buyPowerResult));
    EXPECT_THAT(ask(e_command::buyPower), ElementsAre(e_command::errorNo));
    // After three purchases the next one is refused with this code.
    EXPECT_EQ(error, 6u);
    ask(e_command::getPlayerInfo);
    // Each purchase costs 20 gems more than the one before, and the two refused ones cost nothing.
    EXPECT_EQ(info.gems, gems - 20 - 40 - 60);
}

TEST_F(GameServerTest, AConnectionLostInMidFrameIsReplaced) {
    enter();
    // The mishap waits for the answer to this command and then strikes once; after the new
    // connection the same request works.
    server.befall(Mishap::cut, e_command::getCards);
    EXPECT_THAT(ask(e_command::getCards), IsEmpty());
    EXPECT_FALSE(client.isConnectToServer());
    connect();
    heard.clear();
    // Both requests are sent before any answer has come. Exactly two replies must follow, so the
    // piece of the broken frame must not be mixed into the new connection's data.
    send(e_command::login, Login{.account = "ann"});
    send(e_command::getCards);
    exchange();
    EXPECT_THAT(heard, ElementsAre(e_command::loginResult, e_command::myCards));
    EXPECT_FALSE(cards.empty());
}

TEST_F(GameServerTest, EachMishapDoesWhatItsNameSays) {
    enter();
    server.befall(Mishap::lost);
    EXPECT_THAT(ask(e_command::getTeams), IsEmpty());
    server.befall(Mishap::rubbish);
    EXPECT_THAT(ask(e_command::getTeams), IsEmpty());
    enter();
    server.delayAnswers(std::chrono::milliseconds(50));
    EXPECT_THAT(ask(e_command::getTeams), IsEmpty());
    // The delay is measured by the engine's clock: 0.1 seconds are more than 50 milliseconds, so
    // the answer comes with the next exchange, without real waiting.
    engine::advanceClock(0.1);
    exchange();
    EXPECT_THAT(heard, ElementsAre(e_command::myTeams));
    server.delayAnswers({});
    server.befall(Mishap::hangUp);
    EXPECT_THAT(ask(e_command::getTeams), IsEmpty());
    EXPECT_FALSE(client.isConnectToServer());
    enter();
    server.befall(Mishap::unheard, e_command::getTeams);
    // Empties the record of requests, so that the check below shows that this request never
    // reached the server.
    server.takeRequests();
    EXPECT_THAT(ask(e_command::getTeams), IsEmpty());
    EXPECT_THAT(server.takeRequests(), IsEmpty());
    EXPECT_FALSE(client.isConnectToServer());
    enter();
    server.befall(Mishap::overtaken, e_command::getTeams);
    EXPECT_THAT(ask(e_command::getTeams), IsEmpty());
    // The answer to the earlier request comes after that to the later one.
    EXPECT_THAT(ask(e_command::getCards), ElementsAre(e_command::myCards, e_command::myTeams));
    for (const Mishap death : {Mishap::silence, Mishap::phoneCall}) {
        server.befall(death);
        EXPECT_THAT(ask(e_command::getTeams), IsEmpty());
        // Asked twice because this mishap lasts: the server stays silent until the next `enter`.
        EXPECT_THAT(ask(e_command::getTeams), IsEmpty());
        EXPECT_TRUE(client.isConnectToServer()) << "a silent server must not close the connection";
        // Both mishaps look the same to the client; only the phone call is also reported here.
        EXPECT_EQ(server.takePhoneCall(), death == Mishap::phoneCall);
        enter();
    }
    server.refuseConnections(true);
    EXPECT_FALSE(client.reconnect());
    server.refuseConnections(false);
    enter();
    // This time the server closes the connection by itself, with no request, and the client must
    // notice it during an exchange.
    server.hangUp();
    exchange();
    EXPECT_FALSE(client.isConnectToServer());
}
