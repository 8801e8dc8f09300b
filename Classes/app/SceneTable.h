// The table of all screens.
#pragma once

#include <span>

#include "Classes/core/SceneId.h"

struct SceneRow;

std::span<const SceneRow> sceneTable();
// Pages that the way back leads past.
std::span<const SCENE_ID> sceneAsides();
