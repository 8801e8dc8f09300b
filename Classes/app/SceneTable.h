// The table of all screens.
#pragma once

#include <span>

struct SceneRow;

std::span<const SceneRow> sceneTable();
