// A fixture for tests that load the game's own tables (assets/config). Each test begins with empty
// tables, and any warning in the log fails it.
#pragma once

#include <gtest/gtest.h>

#include <string>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "share/include/TableSet.h"

class WorldTest : public testing::Test {
protected:
    WorldTest() {
        engine::setLogSink([](engine::LogLevel level, std::string_view line) {
            if (level >= engine::LogLevel::warning)
                ADD_FAILURE() << line;
        });
    }
    ~WorldTest() override { engine::setLogSink({}); }

    static std::string config(std::string_view name) {
        return std::string(SOURCE_FOLDER "assets/config/").append(name);
    }
    static std::string contentOf(std::string_view path) {
        return engine::readFile(std::string(SOURCE_FOLDER).append(path)).value_or("");
    }

private:
    TableSet m_tables;
    TableSet::Use m_use{m_tables};
};
