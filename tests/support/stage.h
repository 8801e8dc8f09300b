// A stage for tests: a held clock, a director of its own, and frames stepped by hand.
#pragma once

#include <gtest/gtest.h>

#include "engine/director.h"
#include "tests/support/fingers.h"
#include "tests/support/noon.h"

class StageTest : protected BeginsAtNoon, public testing::Test {
protected:
    StageTest() {
        fingers::begin(testing::UnitTest::GetInstance()->current_test_info()->name());
        engine::resetDirector();
        stage = engine::create<engine::Scene>();
        engine::director().run(stage);
        engine::director().frame(0);
    }
    ~StageTest() override {
        stage = nullptr;
        engine::resetDirector();
    }
    // Plays frames of 1/60 s for this many seconds.
    static void play(double seconds) {
        for (double left = seconds; left > 1e-6; left -= 1.0 / 60)
            engine::director().frame(1.0 / 60);
    }

    engine::Ref<engine::Scene> stage;
};
