// The game writes below the folder that this run of the tests has for itself.
#pragma once

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/base/files.h"

inline void useTestFolders() {
    engine::setWritablePath(testing::TempDir() + "data/files/");
    std::filesystem::create_directories(testing::TempDir() + "Documents");
}
