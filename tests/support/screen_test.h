// Opens screens on a connection whose other end the test decides about.
#pragma once

#include <zlib.h>

#include "Classes/app/SceneTable.h"
#include "Classes/battle/Battle.h"
#include "Classes/core/GameSceneManager.h"
#include "Classes/core/Replies.h"
#include "Classes/core/TeamManager.h"
#include "Classes/core/books/Books.h"
#include "Classes/core/state/State.h"
#include "Classes/net/Send.h"
#include "Classes/ui/UiKit.h"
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
        GameSceneManager::setTable(sceneTable(), sceneAsides());
        ResetBattle();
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
        ResetHolder();
        resetStates();
        g_my_player_info = {};
    }

    // Whatever the last page has asked gets its answer first.
    void show(SCENE_ID id) {
        engine::director().run(engine::create<engine::Scene>());
        play(0);
        answer(e_command::errorNo, ErrorNo());
        JumpScene(id);
        play(0.7);
    }
    // Long records travel packed.
    void answerPacked(e_command command, const auto& record) {
        WriteStream body;
        record.Store(body);
        std::string packed(compressBound(body.bytes().size()), '\0');
        uLongf size = packed.size();
        compress(reinterpret_cast<Bytef*>(packed.data()), &size,
                 reinterpret_cast<const Bytef*>(body.bytes().data()), body.bytes().size());
        packed.resize(size);
        tell(Peer::message(command, packed));
    }
    void answer(e_command command, const auto& record) {
        WriteStream body;
        record.Store(body);
        tell(Peer::message(command, body.bytes()));
    }
    // As if the page had asked, whatever it shows just now.
    void askAndAnswer(e_command request, e_command reply, const auto& record) {
        ask(*engine::director().runningScene(), request, std::string_view("?"));
        answer(reply, record);
    }
    // An error refuses all that is open.
    void tell(std::string_view message) {
        const std::string error = Peer::message(e_command::errorNo, {});
        int times = 1;
        if (message.substr(2, 2) == error.substr(2, 2))
            times = std::max(1, static_cast<int>(client.questions().size()));
        for (; times > 0; --times) {
            peer.write(peer.frame(message));
            client.processMsg();
        }
    }

    TableSet::Use tables{gameTables()};
    Peer peer;
    SocketClient& client = *SocketClient::GetInstance();
};
