// Lets the game write its files below the temporary folder of this test run.
#pragma once

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/base/files.h"

inline void useTestFolders() {
    engine::setWritablePath(testing::TempDir() + "data/files/");
    std::filesystem::create_directories(testing::TempDir() + "Documents");
}
