// Nothing that a server sends may harm the client: the whole road from enciphered frames to observers.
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
    // Whether a good reply still comes through.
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
    EXPECT_GE(battles, kOfEach * 7 / 8);  // a damaged battle is heard as far as it goes
}

TEST_F(HostileBytes, ABrokenFrameCostsItsConnectionOnly) {
    HostileServer server(client, 7);
    for (int i = 1; i <= 200; ++i) {
        server.sendBrokenFrame();
        ASSERT_TRUE(hears(server, i)) << i;
    }
}

}  // namespace
