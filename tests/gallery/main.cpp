// Shows the gallery in a window.
#include "Classes/app/GameWindow.h"
#include "Classes/core/PlatformServices.h"
#include "engine/application.h"
#include "share/include/AllTables.h"
#include "tests/gallery/gallery.h"

int main() {
    setGameFolders();
    startGame(640, 1136);
    runGameFrame();
    loadAllTables();
    openGallery(0);
    while (runGameFrame()) {
    }
}
