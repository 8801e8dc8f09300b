// Small table files for tests of the loaders.
#pragma once

#include <gtest/gtest.h>

#include <string>
#include <string_view>

#include "engine/base/files.h"

// Writes a table file with these rows and returns its path.
inline std::string tableFile(std::string_view rows, std::string_view rootAttributes = "") {
    static int number = 0;
    const std::string path = testing::TempDir() + "table_" + std::to_string(++number) + ".xml";
    std::string content = "<rows ";
    content.append(rootAttributes).append(">").append(rows).append("</rows>");
    EXPECT_TRUE(engine::writeFile(path, content));
    return path;
}
