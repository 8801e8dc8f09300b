// Sets the game's folders, opens its window and runs the game in it.
#include "Classes/app/GameWindow.h"

#include <cstdlib>
#include <filesystem>
#include <memory>

#include "Classes/app/AppDelegate.h"
#include "Classes/app/JavaView.h"
#include "engine/application.h"
#include "engine/base/files.h"
#include "engine/window.h"
#include "share/include/VaskUtility.h"

namespace {

std::unique_ptr<engine::Window>& window() {
    static auto* instance = new std::unique_ptr<engine::Window>;
    return *instance;
}

std::string fromEnvironment(const char* name, const char* otherwise) {
    const char* value = std::getenv(name);
    return value && *value ? value : otherwise;
}

}  // namespace

void setGameFolders() {
    std::vector<std::string> assets;
    SplitString(assets, fromEnvironment("GAME_ASSETS", "assets:build/art"), ':');
    // Files found in absolute folders have absolute paths, which the engine opens without another search.
    for (std::string& folder : assets)
        folder = std::filesystem::absolute(folder).string();
    engine::setAssetFolders(std::move(assets));
    const std::string home = fromEnvironment("GAME_HOME", "build/home");
    // The game's own folders contain the login, which other users of this machine must not read.
    namespace fs = std::filesystem;
    std::error_code error;
    if (fs::create_directories(home, error))
        fs::permissions(home, fs::perms::owner_all, error);
    for (const std::string& folder : {home + "/data", home + "/Documents"}) {
        fs::create_directories(folder, error);
        fs::permissions(folder, fs::perms::owner_all, error);
    }
    // The writable path is two levels below the home folder, since downloads go to folders beside this path,
    // and logs to "../../Documents".
    engine::setWritablePath(home + "/data/files");
}

void startGame(int width, int height) {
    if (!window()) {
        setGameFolders();
        window() = engine::openWindow("Sun Lantern", {static_cast<float>(width), static_cast<float>(height)},
                                      !engine::hasDisplay());
        if (!window())
            std::exit(1);
    }
    const engine::Size frame = window()->size();
    engine::startRenderer(static_cast<int>(frame.width), static_cast<int>(frame.height),
                          [] { return std::make_unique<AppDelegate>(); });
}

bool runGameFrame() {
    keepJavaViewCurrent();
    if (engine::runFrame())
        return true;
    window().reset();
    return false;
}
