// A stage whose frames are really drawn, into a hidden window at half the design's resolution.
#pragma once

#include "engine/window.h"
#include "tests/support/stage.h"

class DrawnStageTest : public StageTest {
protected:
    ~DrawnStageTest() override {
        stage = nullptr;
        engine::resetDirector();
        window = nullptr;
    }
    // The colour at a point of the design, as 0xRRGGBB.
    unsigned at(float x, float y) {
        const engine::Image image = window->picture();
        const auto column = static_cast<std::size_t>(x / 2), row = static_cast<std::size_t>((1136 - y) / 2);
        const std::uint8_t* pixel = &image.pixels[(row * image.width + column) * 4];
        return static_cast<unsigned>(pixel[0]) << 16 | static_cast<unsigned>(pixel[1]) << 8 | pixel[2];
    }

    std::unique_ptr<engine::Window> window = engine::openWindow("test", {320, 568}, true);
};
