// Opens screens with a connection to a `Peer`, on which the test sends the server's replies.
#pragma once

#include <zlib.h>

#include "Classes/app/SceneTable.h"
#include "Classes/battle/Battle.h"
#include "Classes/core/GameSceneManager.h"
#include "Classes/core/Replies.h"
#include "Classes/core/TeamManager.h"
#include "Classes/core/books/Books.h"
#include "Classes/net/Send.h"
#include "Classes/ui/UiKit.h"
#include "tests/support/afresh.h"
#include "tests/support/fingers.h"
#include "tests/support/game_tables.h"
#include "tests/support/own_files.h"
#include "tests/support/peer.h"
#include "tests/support/sample_player.h"
#include "tests/support/sight.h"
#include "tests/support/stage.h"

class ScreenTest : public StageTest {
protected:
    ScreenTest() {
        useTestFolders();
        registerUiKit();
        GameSceneManager::CleanSharedOne();
        GameSceneManager::setTable(sceneTable(), sceneBeginnings(), scenePassages());
        ResetBattle();
        startAfresh();
        becomeSamplePlayer();
        openBooks();
        client.setKeys(kKeys);
        client.changeTo("127.0.0.1", peer.port);
        peer.accept();
    }
    ~ScreenTest() override {
        engine::director().run(engine::create<engine::Scene>());
        play(0.1);
        SocketClient::ReleaseInstance();
        GameSceneManager::CleanSharedOne();
        GameSceneManager::setTable({});
    }

    // Opens a screen. Open requests of the previous page are refused first.
    void show(SCENE_ID id) {
        engine::director().run(engine::create<engine::Scene>());
        play(0);
        answer(e_command::errorNo, ErrorNo());
        JumpScene(id);
        play(0.7);
    }
    // Like `answer`, for commands whose body is compressed.
    void answerPacked(e_command command, const auto& record) {
        WriteStream body;
        record.Store(body);
        std::string packed(compressBound(body.bytes().size()), '\0');
        uLongf size = packed.size();
        compress(reinterpret_cast<Bytef*>(packed.data()), &size,
                 reinterpret_cast<const Bytef*>(body.bytes().data()), body.bytes().size());
        packed.resize(size);
        tell(Peer::message(command, packed));
        confirmTruth();
    }
    void answer(e_command command, const auto& record) {
        WriteStream body;
        record.Store(body);
        tell(Peer::message(command, body.bytes()));
        if (command != e_command::loginResult)
            confirmTruth();
    }
    // Sends a request in the name of the running scene, so that the reply isn't dropped as unasked.
    void askAndAnswer(e_command request, e_command reply, const auto& record) {
        ask(*engine::director().runningScene(), request, std::string_view("?"));
        answer(reply, record);
    }
    // Returns the requests sent since the last call.
    std::vector<std::pair<e_command, std::string>> requests() {
        client.sendMsgToServer({}, {});  // marks the end of the requests
        std::vector<std::pair<e_command, std::string>> all;
        for (auto next = peer.receive(); next.first != e_command{}; next = peer.receive())
            all.push_back(std::move(next));
        return all;
    }
    // Sends a message. An error is sent once for each open request, so that it refuses them all.
    void tell(std::string_view message) {
        const std::string error = Peer::message(e_command::errorNo, {});
        int times = 1;
        if (message.substr(2, 2) == error.substr(2, 2))
            times = std::max(1, static_cast<int>(client.questions().size()));
        for (; times > 0; --times)
            deliver(message);
    }
    // After a refusal the client asks for the player's state. `confirmTruth` ends these requests without
    // sending a new state, and hides them from the test.
    void confirmTruth() {
        const auto& open = client.questions().all();
        const auto asked = [&open] {
            return std::ranges::find_if(open, [](const Question& one) {
                return !one.asker && one.command == e_command::getPlayerInfo;
            });
        };
        while (asked() != open.end()) {
            for (auto one = asked(); one != open.end(); ++one)
                if (!one->asker)
                    peer.unheard.push_back(one->command);
            for (auto left = std::ranges::count(open, false, &Question::isOvertaken); left > 0; --left)
                deliver(Peer::message(e_command::errorNo, {}));
            play(0.01);
        }
    }
    void deliver(std::string_view message) {
        peer.write(peer.frame(message));
        client.processMsg();
    }

    TableSet::Use tables{gameTables()};
    Peer peer;
    SocketClient& client = *SocketClient::GetInstance();
};
