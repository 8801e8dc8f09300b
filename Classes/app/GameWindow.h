// The game in its window, frame by frame.
#pragma once

#include <string>

// Where the shipped and the generated assets lie, and where the game keeps its own files. From the
// environment (GAME_ASSETS, a list divided by colons, and GAME_HOME), else beside the working folder.
void setGameFolders();

// First call: opens the window and launches the game. Later calls: the drawing context was lost.
void startGame(int width, int height);
// False once the game has ended.
bool runGameFrame();
