// A fixture that connects the client's network code to the local server over a real socket.
#pragma once

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "Classes/net/IEventObserver.h"
#include "Classes/net/Send.h"
#include "localserver/LocalServer.h"
#include "tests/support/noon.h"
#include "tests/support/own_files.h"
#include "tests/support/peer.h"

class ServedTest : protected BeginsAtNoon, public testing::Test, public IEventObserver {
protected:
    ServedTest() {
        useTestFolders();
        client.setKeys(kKeys);
        client.addObserver(this);
        // The client logs each message that it handles: `heard` collects their commands.
        engine::setLogLevel(engine::LogLevel::debug);
        engine::setLogSink([this](engine::LogLevel level, std::string_view line) {
            constexpr std::string_view kHeard = "dealwithMessage ";
            if (line.starts_with(kHeard))
                heard.push_back(static_cast<e_command>(std::atoi(line.data() + kHeard.size())));
            if (level >= engine::LogLevel::warning)
                complaints.emplace_back(line);
        });
    }
    ~ServedTest() override {
        engine::setLogSink({});
        engine::setLogLevel(engine::LogLevel::info);
        client.removeObserver(this);
        SocketClient::ReleaseInstance();
    }

    void connect() { ASSERT_TRUE(client.changeTo("127.0.0.1", server.port())); }
    // Connects and logs in.
    void enter(const std::string& account = "ann") {
        connect();
        send(e_command::login, Login{.account = account, .serverId = "1"});
        exchange();
    }
    // Waits until the server has answered everything, and lets the client handle the answers.
    void exchange() {
        server.settle();
        for (int i = 0; i < 20; ++i)
            client.processMsg();
    }
    // Sends one request and returns the commands of the messages that the client receives after it.
    std::vector<e_command> ask(e_command command, const auto& record) {
        heard.clear();
        send(command, record);
        exchange();
        return heard;
    }
    std::vector<e_command> ask(e_command command) {
        heard.clear();
        send(command);
        exchange();
        return heard;
    }

    LocalServer server{{.config = std::string(SOURCE_FOLDER) + "assets/config/"}};
    SocketClient& client = *SocketClient::GetInstance();
    std::vector<e_command> heard;
    std::vector<std::string> complaints;
};
