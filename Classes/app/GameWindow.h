// Sets the game's folders, opens its window and runs the game in it, frame by frame.
#pragma once

#include <string>

// Takes the folders of the assets, and the folder of the game's own files, from the environment: GAME_ASSETS
// (paths separated by colons) and GAME_HOME. The default folders are in the working folder.
void setGameFolders();

// The first call opens the window and launches the game. A later call restores a lost drawing context.
void startGame(int width, int height);
// Returns false once the game has ended.
bool runGameFrame();
