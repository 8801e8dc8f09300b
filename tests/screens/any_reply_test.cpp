// Whatever the server says, and wherever the player is by then: no screen breaks.
#include "Classes/app/SceneTable.h"
#include "Classes/net/MessageTable.h"
#include "tests/support/any_record.h"
#include "tests/support/screen_test.h"
#include "tests/support/tap_all.h"

namespace {

struct AnyReplyTest : ScreenTest {
    RecordFiller filler{11, true};

    // These end the visit: the connection is left, or the tables are loaded anew.
    static bool endsTheVisit(e_command command) {
        constexpr e_command kEnds[] = {e_command::loginResult};
        return std::ranges::find(kEnds, command) != std::end(kEnds);
    }
    void tellEverything() {
        visitReplies([this]<class R>(e_command command) {
            if (endsTheVisit(command))
                return;
            const R record = filler.make<R>();
            if (IsMessageCompressed(command))
                answerPacked(command, record);
            else
                answer(command, record);
        });
    }
};

TEST_F(AnyReplyTest, EveryScreenStandsEveryReply) {
    const std::string kOwnName = g_my_player_info.name;
    int visited = 0;
    for (const SceneRow& row : sceneTable()) {
        if (!row.make || row.frame == SceneRow::bare)
            continue;
        SCOPED_TRACE(row.name);
        becomeSamplePlayer();
        client.changeTo("127.0.0.1", peer.port);  // the last screen may have left it
        peer.accept();
        show(row.id);
        visited += GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID() == row.id;
        tellEverything();
        EXPECT_NE(g_my_player_info.name, kOwnName) << "nothing was heard";
        play(0.5);
        fingers::tapAll();
        play(0.2);
    }
    EXPECT_GT(visited, 75);
}

}  // namespace
