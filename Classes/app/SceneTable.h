// The table of all screens.
#pragma once

#include <span>

#include "Classes/core/SceneId.h"

struct SceneRow;

std::span<const SceneRow> sceneTable();
std::span<const SCENE_ID> sceneBeginnings();
std::span<const SCENE_ID> scenePassages();
