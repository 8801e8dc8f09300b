// Measures the longest frame from the title to the home page, how fast screens open again, and the memory
// that pictures take. Everything is loaded and laid out as in the game, but no pixels are drawn.
#include <algorithm>
#include <chrono>
#include <cmath>
#include <filesystem>

#include "Classes/app/AppDelegate.h"
#include "Classes/app/GameWindow.h"
#include "Classes/core/GameSceneManager.h"
#include "Classes/core/ResourceFolders.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/LoginState.h"
#include "engine/application.h"
#include "engine/base/files.h"
#include "engine/texture.h"
#include "localserver/LocalServer.h"
#include "tests/bench/figures.h"
#include "tests/bench/pixelless.h"
#include "tests/bench/sample_battle.h"
#include "tests/support/fingers.h"
#include "tests/support/sight.h"

namespace {

using std::chrono::steady_clock;

// Plays one trip through the game and takes four figures from it. A Game is started, goes from the
// title to the home page, opens a set of screens, and then opens them again, with and without
// their textures in memory. The figures share the one result that road() keeps, so the trip starts
// when the first of them is measured, after the benchmarks of the first round. Times are
// wall-clock milliseconds; infinity stands for a step that failed, so that its figure misses its
// goal.
double millisecondsFrom(steady_clock::time_point start) {
    return std::chrono::duration<double, std::milli>(steady_clock::now() - start).count();
}
double milliseconds(auto work) {
    const auto start = steady_clock::now();
    work();
    return millisecondsFrom(start);
}

// Runs the game with a temporary home folder and a local server of its own.
class Game {
public:
    Game() {
        namespace fs = std::filesystem;
        const std::string home = fs::absolute("build/bench").string();
        // Files saved by an earlier run would otherwise still be there at the start.
        fs::remove_all(home);
        fs::create_directories(home + "/assets/config");
        std::string settings = engine::readFile("global.xml").value_or("");
        // The new address must not contain the old one, whose length is 21, or the loop would not
        // end.
        for (std::size_t at; (at = settings.find("http://127.0.0.1:8025")) != std::string::npos;)
            settings.replace(at, 21, m_server.webAddress());
        engine::writeFile(home + "/assets/config/global.xml", settings);
        std::vector<std::string> assets = engine::assetFolders();
        // The folder with the changed settings goes in front; the normal folders stay for the
        // other files.
        assets.insert(assets.begin(), home + "/assets");
        engine::setAssetFolders(std::move(assets));
        engine::setWritablePath(home + "/data/files");
        engine::setSearchPaths({});
        m_server.answer(e_command::login, [](World& world, Session& session, const Message&) {
            session.player = &world.addVeteran("bench", "Wanderer");
            session.send(e_command::loginResult, LoginResult{.result = 0});
        });
        // Otherwise notice boards would cover the title and the home page.
        loginState().noticeShown = loginState().activitiesShown = true;
        // Comes last, when settings, folders and the answer to the login are in place.
        engine::startRenderer(640, 1136, [] { return std::make_unique<AppDelegate>(); });
    }
    ~Game() {
        // The remaining frames run while the stage and the server still exist: members are
        // destroyed after this body.
        engine::director().end();
        while (engine::runFrame()) {
        }
        // Puts back what main had set, for the benchmarks of later rounds.
        setGameFolders();
        engine::setSearchPaths({std::begin(kResourceFolders), std::end(kResourceFolders)});
    }

    // The longest frame, in milliseconds, until `holds` returns true; infinite after 20 seconds.
    static double longestUntil(const std::function<bool()>& holds) {
        const auto start = steady_clock::now();
        double longest = 0;
        // The condition is tested before each frame, so one that holds at once gives 0.
        while (!holds()) {
            longest = std::max(longest, milliseconds(fingers::frame));
            if (millisecondsFrom(start) > 20'000)
                return INFINITY;
        }
        return longest;
    }
    static bool isOn(SCENE_ID id) {
        return GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID() == id;
    }
    static double open(SCENE_ID id) {
        const double time = milliseconds([id] {
            JumpScene(id);
            fingers::frame();
        });
        // One frame must be enough to arrive; otherwise the jump counts as failed.
        return isOn(id) ? time : INFINITY;
    }

private:
    PixellessStage m_stage;
    LocalServer m_server;
};

struct Road {
    double longestFrame = 0, homeAgain = INFINITY, seenBefore = 0, megabytes = 0;
};

Road travel() {
    Road road;
    Game game;
    const double title = Game::longestUntil([] { return loginState().gotServerList; });
    engine::ControlButton* const enter = sight::button("Enter");
    const double tap = enter ? milliseconds([enter] { fingers::tap(*enter); }) : INFINITY;
    int frames = 0;  // frames on the home page, which needs several to build its parts
    // The count starts on arrival: the 61st check succeeds, so 60 more frames are timed.
    const double way = Game::longestUntil([&] { return Game::isOn(SCENE_HOME) && ++frames > 60; });
    road.longestFrame = std::max({title, tap, way});

    battleState().replayWaves = {sampleBattle()};
    constexpr SCENE_ID kScreens[] = {SCENE_REPLAY, SCENE_CHOOSE_SERVER, SCENE_COVER, SCENE_HOME};
    // The first visits load the pictures that are counted next; their times aren't used.
    for (const SCENE_ID id : kScreens)
        Game::open(id);
    const engine::TextureMemory memory = engine::textureMemory();
    road.megabytes = static_cast<double>(memory.living + memory.unused) / (1 << 20);
    for (int round = 0; round < 5; ++round) {
        Game::open(SCENE_COVER);
        // The textures may still be in the cache here, unlike in the loop below.
        road.homeAgain = std::min(road.homeAgain, Game::open(SCENE_HOME));
    }
    for (const SCENE_ID id : kScreens) {
        double best = INFINITY;
        for (int round = 0; round < 3; ++round) {
            Game::open(id == SCENE_COVER ? SCENE_CHOOSE_SERVER : SCENE_COVER);
            engine::forgetTextures();  // as if the cache had dropped the screen's textures
            best = std::min(best, Game::open(id));
        }
        // Best of three for a screen, then the slowest screen: bests of 9, 15 and 12 ms give 15.
        road.seenBefore = std::max(road.seenBefore, best);
    }
    return road;
}

const Road& road() {
    // Later rounds get the same values, since the trip isn't repeated.
    static const Road once = travel();
    return once;
}

const bool registered = [] {
    figure("from the title to the home page: longest frame, ms", Goal::atMost, 100,
           [] { return road().longestFrame; });
    figure("the home page opened again, ms", Goal::atMost, 5, [] { return road().homeAgain; });
    figure("a screen seen before, ms", Goal::atMost, 1000.0 / 60, [] { return road().seenBefore; });
    figure("pictures on the device, MB", Goal::atMost, 128, [] { return road().megabytes; });
    return true;
}();

}  // namespace
