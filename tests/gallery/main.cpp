// Shows the gallery in a window.
#include "Classes/app/GameWindow.h"
#include "engine/base/files.h"
#include "share/include/AllTables.h"
#include "tests/gallery/gallery.h"

// Adds the test pictures to the asset folders before starting the game, then loads the tables and
// runs frames from page 0.
int main() {
    setGameFolders();
    auto assets = engine::assetFolders();
    assets.emplace_back("tests/pictures/");
    engine::setAssetFolders(std::move(assets));
    startGame(640, 1136);
    runGameFrame();
    loadAllTables();
    openGallery(0);
    while (runGameFrame()) {
    }
}
