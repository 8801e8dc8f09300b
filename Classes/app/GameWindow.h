// Sets the game's folders, opens its window and runs the game in it, frame by frame.
#pragma once

#include <string>

// Sets where the shipped and generated assets are, and where the game keeps its own files: from the
// environment (GAME_ASSETS, a list divided by colons, and GAME_HOME), else relative to the working folder.
void setGameFolders();

// The first call opens the window and launches the game. A later call restores a lost drawing context.
void startGame(int width, int height);
// Returns false once the game has ended.
bool runGameFrame();
