// Opens the server's hot spring all day long.
#pragma once

#include <gtest/gtest.h>

#include <string>

#include "engine/base/files.h"
#include "localserver/LocalServer.h"
#include "share/include/Activity.h"

// Makes a copy of the activity table in which the first time window runs from 0 to 23 instead of
// 11 to 13, and loads that copy.
inline void warmTheSpring(LocalServer& server) {
    std::string always = engine::readFile(std::string(SOURCE_FOLDER) + "assets/config/Activity.xml").value();
    // Both searched texts are 17 characters long. If the table no longer contains one, `replace`
    // throws.
    always.replace(always.find("fir_time_min=\"11\""), 17, "fir_time_min=\"0\"");
    always.replace(always.find("fir_time_max=\"13\""), 17, "fir_time_max=\"23\"");
    const std::string path = testing::TempDir() + "warm_spring.xml";
    engine::writeFile(path, always);
    const auto world = server.world();
    ASSERT_TRUE(CActivity::GetInstance()->LoadActivity(path));
}
