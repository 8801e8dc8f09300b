// The connection over a real socket, with a peer that uses the same frames; the cipher; and the local logs.
#include <gtest/gtest.h>
#include <sqlite3.h>

#include <algorithm>
#include <filesystem>
#include <random>

#include "Classes/net/IEventObserver.h"
#include "Classes/net/MessageTable.h"
#include "Classes/net/Send.h"
#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "share/include/LocalLog.h"
#include "tests/support/own_files.h"
#include "tests/support/patience.h"
#include "tests/support/peer.h"

namespace {

// The fixture is also the client's observer. Messages reach the callback while a test runs
// processMsg or processAll, so levels holds the player messages in the order in which the client
// handled them, counted from the start of the test.
struct SocketTest : testing::Test, IEventObserver {
    Peer peer;
    SocketClient& client = *SocketClient::GetInstance();
    std::vector<int> levels;
    double floodEnds = 0;  // until then, the peer sends another message for each that the client hears
    SocketTest() {
        useTestFolders();
        // Keys and observer are set before the connection is made, so that the first frame can
        // already be deciphered and heard.
        client.setKeys(kKeys);
        client.addObserver(this);
        connect();
    }
    ~SocketTest() override {
        // The reference client must not be used after ReleaseInstance, so the observer leaves
        // first. Otherwise the client could keep a pointer to a fixture that is being destroyed.
        client.removeObserver(this);
        SocketClient::ReleaseInstance();
    }
    void OnPlayInfoCallBack(MyPlayerInfo& info) override {
        levels.push_back(info.level);
        // While the flood lasts, each message heard puts another on its way, so the client finds
        // no natural end. With 0 the condition is false and nothing is echoed.
        if (engine::steadySeconds() < floodEnds)
            peer.write(peer.frame(e_command::playerInfo, info));
    }
    // A failed ASSERT leaves this method before accept. If that happens in the constructor,
    // GoogleTest skips the test's body; after a later call, the test goes on.
    void connect() {
        ASSERT_TRUE(client.changeTo("127.0.0.1", peer.port));
        peer.accept();
    }
    // A page that is always there. It has no state, so requests of two pages differ by the object
    // alone.
    struct Page : Asker {
        bool isThere() const override { return true; }
    };
    // The argument is the total number of levels since the test began, not how many more to wait
    // for. A lost connection ends the wait too, so a test must still check levels afterwards.
    void pump(std::size_t until) {
        stepUntil([&] { return levels.size() >= until || !client.isConnectToServer(); },
                  [this] { client.processMsg(); });
    }
};

}  // namespace

TEST_F(SocketTest, RequestsAndRepliesArriveHoweverTheyAreSplit) {
    send(e_command::login, Login{.account = "ann", .serverId = "1"});
    const auto [command, body] = peer.receive();
    EXPECT_EQ(command, e_command::login);
    Login login;
    ReadStream stream(body);
    EXPECT_TRUE(login.Restore(stream));
    EXPECT_EQ(login.account, "ann");
    // Two replies arrive in one piece, then one arrives byte by byte.
    std::string both = peer.frame(e_command::playerInfo, MyPlayerInfo{.level = 1});
    both += peer.frame(e_command::playerInfo, MyPlayerInfo{.level = 2});
    peer.write(both);
    pump(2);
    // The client runs after each byte, so it can meet the frame cut at any place and must keep the
    // beginning until the rest has come.
    for (const char byte : peer.frame(e_command::playerInfo, MyPlayerInfo{.level = 3})) {
        peer.write({&byte, 1});
        client.processMsg();
    }
    pump(3);
    EXPECT_EQ(levels, (std::vector<int>{1, 2, 3}));
}

TEST_F(SocketTest, ALostConnectionIsNoticedAndTheNextStartsClean) {
    send(e_command::evolve, Evolve{.cardId = 77});
    // The request is read before the hang-up, because closing a socket with unread data can reset
    // the connection and discard what was just written.
    peer.receive();
    const std::string frame = peer.frame(e_command::playerInfo, MyPlayerInfo{.level = 1});
    // The first 20 bytes are no whole message. If they, or the state of the cipher, outlived the
    // connection, the message with level 5 below couldn't be read.
    peer.write(frame.substr(0, 20));
    peer.hangUp();
    pump(1);
    EXPECT_FALSE(client.isConnectToServer());
    EXPECT_FALSE(client.sendMsgToServer(e_command::getMails, {}));
    connect();
    send(e_command::login, Login{.account = "ann"});
    // The login comes first: neither the earlier evolve nor the refused getMails is sent ahead of
    // it.
    EXPECT_EQ(peer.receive().first, e_command::login);
    peer.write(peer.frame(e_command::playerInfo, MyPlayerInfo{.level = 5}));
    pump(1);
    EXPECT_EQ(levels, std::vector<int>{5});
    // Writing to a closed connection must not end the process.
    peer.hangUp();
    // The first write after a hang-up may still succeed, since the system merely stores the bytes.
    // The requests are repeated until one meets the closed connection, where a write can raise
    // SIGPIPE.
    EXPECT_TRUE(stepUntil([this] { return !client.isConnectToServer(); },
                          [this] {
                              send(e_command::getMails);
                              client.processMsg();
                          }));
}

// The last message before a hang-up may say that the player has logged in on another device. If that message
// were lost, this device would log in again and end the game on the other one.
TEST_F(SocketTest, TheLastMessageBeforeAHangUpIsReadThoughARequestFails) {
    send(e_command::getMails);
    peer.write(peer.frame(e_command::playerInfo, MyPlayerInfo{.level = 1}));
    peer.hangUp();  // without having read the request: that makes the client's next requests fail
    for (int i = 0; i < 3; ++i)
        send(e_command::getMails);
    // This wait also stops once the client counts the connection as lost, so the failed requests
    // must not have that effect before the message is read.
    pump(1);
    EXPECT_EQ(levels, std::vector<int>{1});
    // No second message exists, so this wait ends through the lost connection.
    pump(2);
    EXPECT_FALSE(client.isConnectToServer());
}

// Without a connection, requests are stored until the next login. A page's repeated request is then sent
// once, an order as often as it was given.
TEST_F(SocketTest, UnsentRequestsAreKeptOnceAndOrdersEachTime) {
    const auto ann = std::make_shared<Page>(), ben = std::make_shared<Page>();
    // Returns the number that the client gives to the request. The same number twice means that no
    // new request was made.
    const auto ask = [this](const std::shared_ptr<Asker>& page, e_command command, bool isOrder = false) {
        return client.ask({.command = command, .asker = page, .isOrder = isOrder});
    };
    const int open = ask(ann, e_command::getMails);
    EXPECT_NE(ask(ann, e_command::getMails), open);
    client.closeSocket();
    EXPECT_EQ(ask(ann, e_command::getMails), open) << "the request must be sent again";
    const int first = ask(ann, e_command::getTasks);
    EXPECT_EQ(ask(ann, e_command::getTasks), first);
    EXPECT_NE(ask(ben, e_command::getTasks), first);
    EXPECT_NE(ask(ann, e_command::getTower, true), ask(ann, e_command::getTower, true));
    connect();
    // A connection alone doesn't release the stored requests. Until the login is answered, asking
    // again still finds the stored one.
    EXPECT_EQ(ask(ann, e_command::getTasks), first) << "before the login has answered";
    peer.write(peer.frame(e_command::loginResult, LoginResult()));
    client.processMsg();
    // An empty command marks the end. One connection keeps the order, so whatever was released by
    // the login result arrives before it, and the loop below knows when to stop.
    client.sendMsgToServer({}, {});
    std::multiset<e_command> heard;
    for (auto next = peer.receive(); next.first != e_command{}; next = peer.receive())
        heard.insert(next.first);
    using enum e_command;
    // Two getMails were asked while connected and a third joined the first of them. Four getTasks
    // shrink to one for each page. Both getTower count, being orders.
    EXPECT_EQ(heard, (std::multiset<e_command>{getTasks, getTasks, getMails, getMails, getTower, getTower}));
}

// A request is overtaken if a later one is answered first. If it stayed marked as overtaken on the next
// connection, its refusal would count as that of a later request.
TEST_F(SocketTest, AnOvertakenRequestIsAnOrdinaryOneOnTheNextConnection) {
    for (const e_command command : {e_command::getTasks, e_command::getHotSpring})
        client.ask({.command = command, .asker = std::make_shared<Page>()});
    // This answers the second request, so the list shrinks from two to one and the first,
    // getTasks, is the one left.
    peer.write(peer.frame(e_command::ackHotSpringState, AckHotSpringState()));
    ASSERT_TRUE(
        stepUntil([this] { return client.questions().size() == 1; }, [this] { client.processMsg(); }));
    EXPECT_TRUE(client.questions().all()[0].isOvertaken);
    client.closeSocket();
    connect();
    peer.write(peer.frame(e_command::loginResult, LoginResult()));
    ASSERT_TRUE(
        stepUntil([this] { return client.questions().size() == 1; }, [this] { client.processMsg(); }));
    EXPECT_FALSE(client.questions().all()[0].isOvertaken);
}

TEST_F(SocketTest, ASilentServerBlocksNothing) {
    // The clock stands still until advanceClock moves it, so the test needn't really wait for the
    // attempt to run out.
    engine::holdClock(1000, 1'400'000'000);
    peer.ignoreConnections();
    EXPECT_TRUE(client.changeTo("127.0.0.1", peer.port));
    EXPECT_TRUE(client.sendMsgToServer(e_command::getMails, {}))
        << "the request must wait for the connection";
    client.processMsg();
    // An attempt under way counts as open but not as connected. After the clock has moved by 21,
    // it is given up and neither holds.
    EXPECT_TRUE(client.isOpen());
    EXPECT_FALSE(client.isConnectToServer());
    engine::advanceClock(21);
    client.processMsg();
    EXPECT_FALSE(client.isOpen());
    // The clock is shared with later tests, some of which measure real time. The checks above are
    // EXPECT, not ASSERT, so a failed one doesn't skip this line.
    engine::releaseClock();
}

TEST_F(SocketTest, AFloodOfMessagesDoesntDelayTheReturnToTheGame) {
    floodEnds = engine::steadySeconds() + 5;
    peer.write(peer.frame(e_command::playerInfo, MyPlayerInfo()));
    // Must return before the five seconds are over, although each handled message brings another.
    // Handling messages until none is left would fail here.
    client.processAll();
    EXPECT_LT(engine::steadySeconds(), floodEnds);
    floodEnds = 0;
}

TEST_F(SocketTest, UnsentBytesOfOrdersAreDroppedWithTheConnection) {
    constexpr int kOrders = 20;
    std::string body(kLargestFrame / 2, '\0');
    // Random bytes don't shrink under compression, so twenty orders of half a largest frame stay
    // too much to be sent at once while the peer isn't reading.
    std::ranges::generate(body, std::minstd_rand());
    for (int i = 0; i < kOrders; ++i)
        ASSERT_TRUE(client.sendMsgToServer(e_command::buyItem, body));
    client.reconnect();
    int arrived = 0;
    // The peer hasn't accepted again, so it reads the old connection to its end, where receive
    // gives another command. Fewer than 20 orders show that the rest was dropped.
    while (peer.receive().first == e_command::buyItem)
        ++arrived;
    EXPECT_LT(arrived, kOrders);
}

TEST_F(SocketTest, WrongAddressesAndRubbishAreRefused) {
    EXPECT_FALSE(client.changeTo("no address", 1));
    EXPECT_FALSE(client.changeTo("127.0.0.1", 1));
    connect();
    peer.write(std::string(9999, '\7'));
    pump(1);
    EXPECT_TRUE(levels.empty());
    EXPECT_FALSE(client.isOpen()) << "the connection must close after rubbish";
}

// OpenSSL's program must be able to read what the game writes, and the other way round.
TEST(Cipher, AgreesWithOpenssl) {
    // Two digits for each byte, so 7 becomes 07. Going through uint8_t keeps a negative char from
    // being printed with leading f digits.
    const auto hex = [](const auto& bytes) {
        std::string text;
        for (const std::uint8_t byte : bytes)
            text += engine::formatText("%02x", byte);
        return text;
    };
    // With -nopad, OpenSSL neither adds nor removes padding, so the input must be whole blocks of
    // 16 bytes. The shell reads TEST_TMPDIR itself, and it must name the folder that TempDir
    // returns.
    const auto openssl = [&](const std::string& way, const std::string& bytes) {
        const std::string folder = testing::TempDir();
        engine::writeFile(folder + "cipher.in", bytes);
        const std::string command = "openssl enc " + way + " -aes-128-cbc -nopad -K " +
                                    hex(kKeys.toServer.key) + " -iv " + hex(kKeys.toServer.salt) +
                                    R"( -in "$TEST_TMPDIR/cipher.in" -out "$TEST_TMPDIR/cipher.out")";
        EXPECT_EQ(std::system(command.c_str()), 0);
        return engine::readFile(folder + "cipher.out").value_or("");
    };
    StreamCipher out;
    out.start(kKeys.toServer);
    std::string frames;
    for (const std::string message : {"twelve bytes", "thirteen byte", ""}) {
        char buffer[64];
        out.WriteRawData(message);
        // The call fills buffer before append copies from it, and its result is the number of
        // bytes to copy.
        frames.append(buffer, out.ReadCipheredDataToBuffer(buffer, sizeof buffer));
    }
    // Each frame starts with its full size and its text's length, two bytes each, low byte first.
    // 4 + 12 fills 16 bytes exactly; 4 + 13 is rounded up to 32 with 15 zeros. The empty message
    // adds no frame. Explicit lengths are needed because the texts contain zeros.
    const std::string plain = std::string("\x10\0\x0c\0twelve bytes", 16) +
                              std::string("\x20\0\x0d\0thirteen byte", 17) + std::string(15, '\0');
    EXPECT_EQ(openssl("-d", frames), plain);
    StreamDeCipher in;
    in.start(kKeys.toServer);
    in.WriteCipheredData(openssl("-e", plain));
    std::string text;
    EXPECT_TRUE(in.ReadRawData(text));
    EXPECT_EQ(text, "twelve bytesthirteen byte");
    // Three heads that must be refused: 24 isn't a multiple of 16, a text of 13 doesn't fit into
    // 16 with its head, and a frame of size 0 would never advance. 28 zeros fill each up to two
    // blocks.
    for (const std::string& head :
         {std::string("\x18\0\0\0", 4), std::string("\x10\0\x0d\0", 4), std::string(4, '\0')}) {
        // Starts the cipher's chain anew, since each input was enciphered from the same initial
        // value.
        in.start(kKeys.toServer);
        in.WriteCipheredData(openssl("-e", head + std::string(28, '\0')));
        EXPECT_FALSE(in.ReadRawData(text));
    }
}

TEST_F(SocketTest, LocalLogsKeepEveryRow) {
    engine::setWritablePath(engine::writablePath() + "logs");
    const std::string databaseFile = engine::writablePath() + "q9log.db";
    std::filesystem::remove_all(databaseFile);
    std::filesystem::create_directory(databaseFile);  // a folder in its place: the database can't be opened
    logcat("lost");
    flushLocalLogs();
    // Removes the folder only if it is empty, so the failed flush must have left nothing in it.
    // Logging has to work again from here on.
    std::filesystem::remove(databaseFile);
    emptyAndroidLog();
    Log_to_AndroidLog("x=%d", 1);
    // The quotes would end the SQL text early if the row were pasted into the statement unescaped.
    logcat("it's a 'row'");
    flushLocalLogs();
    const std::string log = engine::readFile(engine::writablePath() + "/android_log.txt").value_or("");
    EXPECT_TRUE(log.starts_with("[socket_test.cpp]:[")) << log;
    EXPECT_TRUE(log.ends_with("--[x=1]\n")) << log;
    sqlite3* database = nullptr;
    sqlite3_open(databaseFile.c_str(), &database);
    std::string last;
    sqlite3_exec(
        database, "select log from LOG order by id desc limit 1",
        [](void* text, int, char** values, char**) {
            // The comma makes the callback return 0; any other value would make sqlite3_exec stop
            // with an error. Without a row it isn't called, and last stays empty.
            return *static_cast<std::string*>(text) = values[0], 0;
        },
        &last, nullptr);
    sqlite3_close(database);
    EXPECT_EQ(last, "it's a 'row'");
}
