// The table of all screens, and the lists of those that "back" treats differently.
#pragma once

#include <span>

#include "Classes/core/SceneId.h"

struct SceneRow;

std::span<const SceneRow> sceneTable();
std::span<const SCENE_ID> sceneBeginnings();  // opening such a screen clears the history for "back"
std::span<const SCENE_ID> scenePassages();  // "back" skips these, except after `GameSceneManager::lookAside`
