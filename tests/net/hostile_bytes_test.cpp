// Damaged messages of a server must not harm the client, on the whole way from enciphered frames to
// observers.
#include <gtest/gtest.h>

#include "Classes/net/IEventObserver.h"
#include "tests/support/hostile_server.h"
#include "tests/support/patience.h"

namespace {

struct HostileBytes : testing::Test, IEventObserver {
    HostileBytes() {
        engine::setLogLevel(engine::LogLevel::error);
        client.addObserver(this);
    }
    ~HostileBytes() override {
        client.removeObserver(this);
        SocketClient::ReleaseInstance();
        engine::setLogLevel(engine::LogLevel::info);
    }
    void OnBattleInfoCallBack(BattleProgress&) override { ++battles; }
    void OnPlayInfoCallBack(MyPlayerInfo& info) override { level = info.level; }
    // Whether the client still receives an intact reply.
    bool hears(HostileServer& server, int wanted) {
        server.sendGood(e_command::playerInfo, MyPlayerInfo{.level = wanted});
        return stepUntil([&] { return level == wanted; }, [this] { client.processMsg(); });
    }

    SocketClient& client = *SocketClient::GetInstance();
    int battles = 0;
    int level = 0;
};

TEST_F(HostileBytes, DamagedMessagesOfEveryCommandDoNoHarm) {
    HostileServer server(client, 2024);
    constexpr int kOfEach = 1500;
    const auto failed = server.sendOfEach(kOfEach);
    EXPECT_FALSE(failed) << static_cast<int>(failed.value_or(e_command{}));
    EXPECT_TRUE(hears(server, 7));
    EXPECT_GE(battles, kOfEach * 7 / 8);  // of a damaged battle, the readable part is delivered
}

TEST_F(HostileBytes, ABrokenFrameCostsItsConnectionOnly) {
    HostileServer server(client, 7);
    for (int i = 1; i <= 200; ++i) {
        server.sendBrokenFrame();
        ASSERT_TRUE(hears(server, i)) << i;
    }
}

}  // namespace
