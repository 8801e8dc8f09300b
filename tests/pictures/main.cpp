// Shows screens in the states that the files beside this one prepare. Saves a picture of each state and a
// contact sheet, and prints how long each state took to build and how many draw calls its frame takes. Needs
// no display. Fails if a screen logs an error, lacks something that its state needs, or has a visible fault
// (tests/support/screen_check.h).
//
//     pictures FOLDER [PART OF A NAME]...    only states whose names hold one of the parts
//     FILM=0.1 pictures FOLDER PART          also saves a film: a picture every 0.1 seconds
#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <set>

#include "Classes/app/AppDelegate.h"
#include "Classes/app/GameWindow.h"
#include "Classes/core/GameSceneManager.h"
#include "Classes/core/ResetGamePlay.h"
#include "Classes/core/ServerRecord.h"
#include "Classes/core/state/LoginState.h"
#include "Classes/core/state/State.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/screens/login/CoverScene.h"
#include "Classes/screens/login/ServerListConfig.h"
#include "engine/application.h"
#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/device.h"
#include "engine/director.h"
#include "engine/settings.h"
#include "engine/window.h"
#include "share/include/AllTables.h"
#include "tests/support/pictures.h"
#include "tests/support/screen_check.h"
#include "tests/support/silence.h"

using namespace engine;

namespace {

constexpr double kFrame = 1.0 / 60;
constexpr std::int64_t kMoment = 1'400'000'000;

// A few states are also shown on displays of other shapes.
constexpr Size kOtherDisplays[] = {{1080, 2340}, {768, 1024}};
constexpr const char* kOnAllDisplays[] = {"login_title",    "home_team",    "home_question",
                                          "battle_fight_a", "arena_search", "formation_camp_war_doors"};

struct Film {
    double step = 0;  // seconds between two pictures; 0: no film
    std::function<void()> shoot;
} film;

// Plays frames, but draws only the last ones, since drawing takes most of the time. A film draws them all.
void play(double seconds) {
    for (double time = 0, next = 0; film.step > 0 && time < seconds - 1e-6; time += kFrame) {
        director().frame(kFrame);
        if (time < next)
            continue;
        film.shoot();
        next += film.step;
    }
    if (film.step > 0)
        return;
    constexpr double kDrawn = 3.5 * kFrame;
    const Director::Drawer drawer = director().setDrawer(nullptr);
    for (double left = seconds; left > 1e-6; left -= kFrame) {
        if (left < kDrawn)
            director().setDrawer(drawer);
        director().frame(kFrame);
    }
    director().setDrawer(drawer);
}

double millisecondsOf(const std::function<void()>& work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

// Settings in memory, empty as after an installation.
class NewSettings : public SettingsStore {
public:
    std::optional<std::string> read(const std::string& key) override {
        const auto value = m_values.find(key);
        return value == m_values.end() ? std::nullopt : std::optional(value->second);
    }
    void write(const std::string& key, const std::string& value) override { m_values[key] = value; }

private:
    std::map<std::string, std::string> m_values;
};

// Sets the list of servers, since the picture run downloads none.
void haveServers() {
    ServerListConfig::GetInstance()->setServerList(
        {{1, "Dawnfield", "127.0.0.1", "", 8026, SERVER_SMOOTH, true},
         {2, "\xE9\x9D\x92\xE9\xBE\x99", "127.0.0.1", "", 8026, SERVER_HOT},
         {3, "Old Harbour", "127.0.0.1", "", 8026, SERVER_FULL},
         {4, "Windmere", "127.0.0.1", "", 8026, SERVER_BUSY},
         {5, "Low Gate", "127.0.0.1", "", 8026, SERVER_MAINTENANCE}});
    CoverScene::setServer(ServerListConfig::GetInstance()->servers()[0]);
}

// Keeps notice boards from opening by themselves: they have picture states of their own.
void openNothingUnasked() {
    loginState().noticeShown = loginState().activitiesShown = loginState().gotServerList = true;
}

// Resets what the previous state has changed, so that a state always looks the same.
void beginAnew() {
    director().replace(create<Scene>());
    director().frame(0);
    GameSceneManager::CleanSharedOne();
    ResetGamePlay();
    resetStates();
    settings().setStore(std::make_unique<NewSettings>());
    openNothingUnasked();
    ServerRecord::GetInstance()->init({.settings = {{.key = "ZEPH_Last_Login_Time", .value = "1400000000"}}});
    haveServers();
}

// Saves all pictures in rows on one sheet, at a third of their size.
void saveSheet(const std::vector<Image>& pictures, const std::string& path) {
    constexpr int kColumns = 8, kPart = 3;
    if (pictures.empty())
        return;
    const int width = pictures[0].width / kPart, height = pictures[0].height / kPart;
    const int rows = (static_cast<int>(pictures.size()) + kColumns - 1) / kColumns;
    Image sheet{width * kColumns, height * rows, {}};
    sheet.pixels.resize(static_cast<std::size_t>(sheet.width) * sheet.height * 4);
    for (std::size_t i = 0; i < pictures.size(); ++i) {
        const int left = static_cast<int>(i) % kColumns * width,
                  top = static_cast<int>(i) / kColumns * height;
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x)
                for (int channel = 0; channel < 4; ++channel) {
                    int sum = 0;
                    for (int part = 0; part < kPart * kPart; ++part)
                        sum += pictures[i].pixels[((y * kPart + part / kPart) * pictures[i].width +
                                                   x * kPart + part % kPart) *
                                                      4 +
                                                  channel];
                    sheet.pixels[((top + y) * sheet.width + left + x) * 4 + channel] =
                        static_cast<std::uint8_t>(sum / (kPart * kPart));
                }
    }
    writeImage(sheet, path);
}

// Prints the game's warnings and errors with the current state's name, and gives every line to the screen
// check.
struct Ear {
    std::atomic<const char*> state = "start";  // other threads log too
    int errors = 0;
    std::optional<ScreenCheck> check;

    void hear(LogLevel level, std::string_view line) {
        errors += level == LogLevel::error;
        if (check)
            check->hearLog(line);
        if (level >= LogLevel::warning)
            std::fprintf(stderr, "%s: %s: %.*s\n", level == LogLevel::error ? "ERROR" : "warning",
                         state.load(), static_cast<int>(line.size()), line.data());
    }
};

// Adds the states' own assets, and sets a temporary home folder, so that a run never touches the player's
// data.
std::string useOwnFolders() {
    const std::string home = std::string(std::getenv("TEST_TMPDIR")) + "/pictures";
    ::setenv("GAME_HOME", home.c_str(), 1);
    setGameFolders();
    std::vector<std::string> assets = assetFolders();
    assets.emplace_back("tests/pictures/");
    setAssetFolders(std::move(assets));
    return home;
}

// Runs a step of a state. Frames that it plays are drawn only for a film.
void carryOut(const std::function<void()>& step) {
    const Director::Drawer drawer = director().setDrawer(nullptr);
    if (film.step > 0)
        director().setDrawer(drawer);
    try {
        if (step)
            step();
    } catch (const std::runtime_error& missing) {
        logError("%s", missing.what());
    }
    director().setDrawer(drawer);
}

// Shows a state and saves its picture. The file's name holds the scene's id (unless the state has no scene
// id), the state's name and `display`.
Image take(Window& window, const PictureState& state, const std::string& folder, const std::string& display) {
    film.shoot = [&, name = folder + "/" + state.name + display, next = 0]() mutable {
        writeImage(window.picture(), formatText("%s_film_%04d.png", name, next++));
    };
    beginAnew();
    connectToSilence();
    // Every state begins with the same clock time and random seed, whatever was shown before.
    holdClock(steadySeconds(), kMoment);
    seedRandom(1);
    fingers::begin(state.name);
    const double built = millisecondsOf([&state] {
        carryOut(state.prepare);
        if (state.scene != SCENE_NONE)
            JumpScene(state.scene);
        director().frame(kFrame);
    });
    play(state.seconds);
    if (state.act) {
        endWaits();
        carryOut(state.act);
        play(0.5);
    }
    const std::string number = state.scene == SCENE_NONE ? "" : formatText("%03d_", state.scene);
    const std::string name = number + state.name + display;
    Image picture = window.picture();
    writeImage(picture, folder + "/" + name + ".png");
    std::printf("%-40s built in %6.1f ms  %3d draw calls\n", name.c_str(), built, window.drawCalls());
    return picture;
}

// All states whose names contain one of `parts`; without parts, all states.
std::vector<const PictureState*> statesWith(const std::vector<std::string>& parts) {
    std::vector<const PictureState*> wanted;
    for (const PictureState& state : Pictures::all())
        if (parts.empty() || std::ranges::any_of(parts, [&state](const std::string& part) {
                return state.name.find(part) != std::string::npos;
            }))
            wanted.push_back(&state);
    return wanted;
}

}  // namespace

int main(int argc, char** argv) {
    const std::string folder = argc > 1 ? argv[1] : "build/pictures";
    if (folder.starts_with('-')) {
        std::puts("pictures FOLDER [PART OF A NAME]...");
        return 2;
    }
    const auto states = statesWith({argv + std::min(argc, 2), argv + argc});
    std::filesystem::create_directories(folder);
    Ear ear;
    setLogLevel(LogLevel::debug);
    setLogSink([&ear](LogLevel level, std::string_view line) { ear.hear(level, line); });
    const std::string home = useOwnFolders();
    holdClock(1000, kMoment);
    auto window = openWindow("pictures", kDesignSize, true);
    if (!window)
        return 1;
    openNothingUnasked();
    startRenderer(640, 1136, [] { return std::make_unique<AppDelegate>(); });
    director().frame(kFrame);
    loadAllTables();  // as the title does before a login
    if (const char* const step = std::getenv("FILM")) {
        film.step = std::atof(step);
        playUnseen = play;
    }

    ear.check.emplace(*window);
    std::set<std::string> findings;
    std::vector<Image> pictures;
    for (const PictureState* const state : states) {
        ear.state = state->name.c_str();
        pictures.push_back(take(*window, *state, folder, ""));
        for (const std::string& finding : ear.check->takeFindings([] { play(1); }))
            if (!state->allows(finding) && findings.insert(finding).second)
                std::printf("FOUND %s: %s\n", state->name.c_str(), finding.c_str());
    }
    saveSheet(pictures, folder + "/sheet.png");
    ear.check.reset();
    for (const Size display : kOtherDisplays) {
        window = nullptr;
        window = openWindow("pictures", display, true);
        recoverDrawing();
        for (const PictureState* const state : states)
            if (std::ranges::count(kOnAllDisplays, state->name)) {
                ear.state = state->name.c_str();
                pictures.push_back(
                    take(*window, *state, folder, formatText("_%dx%d", display.width, display.height)));
            }
    }
    ear.state = "end";
    if (pictures.empty())
        logError("no picture has such a name");
    std::printf("%zu pictures in %s, %d errors, %zu findings\n", pictures.size(), folder.c_str(), ear.errors,
                findings.size());
    director().end();
    runFrame();
    std::fflush(stdout);
    std::filesystem::remove_all(home);
    std::_Exit(ear.errors > 0 || !findings.empty());
}
