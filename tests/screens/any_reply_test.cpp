// No screen crashes, whatever message the server sends while it is open, and however damaged its layout is.
#include <filesystem>
#include <fstream>
#include <random>

#include "Classes/app/SceneTable.h"
#include "Classes/net/MessageTable.h"
#include "engine/base/log.h"
#include "engine/designer.h"
#include "engine/frames.h"
#include "tests/support/any_record.h"
#include "tests/support/screen_test.h"
#include "tests/support/tap_all.h"

namespace {

// While an object of this class exists, all layouts are damaged copies, and pictures are missing.
class DamagedLayouts {
public:
    explicit DamagedLayouts(std::function<std::string(std::string)> damage) {
        const std::string folder = testing::TempDir() + "damaged_layouts/";
        std::filesystem::create_directories(folder + "UI");
        for (const auto& file : std::filesystem::directory_iterator(SOURCE_FOLDER "assets/UI"))
            std::ofstream(folder + "UI/" + file.path().filename().string())
                << damage(engine::readFile(file.path().string()).value_or(""));
        engine::setAssetFolders({folder});
        engine::forgetDesignerFiles();
        engine::forgetFrames();
        engine::setLogSink([](engine::LogLevel, std::string_view) {});
    }
    ~DamagedLayouts() {
        engine::setLogSink({});
        engine::setAssetFolders(m_sound);
        engine::forgetDesignerFiles();
        engine::forgetFrames();
    }

private:
    const std::vector<std::string> m_sound = engine::assetFolders();
};

struct AnyReplyTest : ScreenTest {
    RecordFiller filler{11, true};

    // These replies begin or end a login, which would end the test of the screen.
    static bool endsTheVisit(e_command command) {
        constexpr e_command kEnds[] = {e_command::loginResult, e_command::registerResult};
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
    void visitEveryScreen() {
        int visited = 0;
        for (const SceneRow& row : sceneTable()) {
            if (!row.make || row.frame == SceneRow::bare)
                continue;
            SCOPED_TRACE(row.name);
            becomeSamplePlayer();
            const std::string ownName = g_my_player_info.name;
            client.changeTo("127.0.0.1", peer.port);  // the previous screen may have closed the connection
            peer.accept();
            show(row.id);
            visited += GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID() == row.id;
            tellEverything();
            EXPECT_NE(g_my_player_info.name, ownName) << "the screens have received no reply";
            play(0.5);
            fingers::tapAll();
            play(0.2);
        }
        EXPECT_GT(visited, 75);
    }
};

TEST_F(AnyReplyTest, NoScreenCrashesOnAnyReplyOrLayout) {
    visitEveryScreen();
    // A broken download or a worn storage may damage layouts in any way.
    const std::function<std::string(std::string)> damages[] = {
        [](const std::string&) { return ""; }, [](const std::string&) { return "<Layer/>"; },
        [random = std::mt19937{5}](std::string layout) mutable {
            for (std::size_t at = 0; (at = layout.find(" name=", at)) != std::string::npos; ++at)
                if (random() % 3 == 0)
                    layout[at + 1] = '_';
            return layout;
        }};
    for (const auto& damage : damages) {
        DamagedLayouts layouts(damage);
        visitEveryScreen();
    }
}

}  // namespace
