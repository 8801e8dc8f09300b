// Text on paper, in a colour that comes from a table or the server. A light colour gets a thin dark outline,
// without which it can't be read on paper.
#pragma once

#include "engine/label.h"

inline bool isLightOnPaper(engine::Color color) {
    constexpr float kLightest = 0.13f;  // luminance at which the contrast with paper is 4.5 to 1
    const auto linear = [](std::uint8_t channel) {
        const float part = static_cast<float>(channel) / 255;
        return part * part;
    };
    return 0.21f * linear(color.red) + 0.72f * linear(color.green) + 0.07f * linear(color.blue) > kLightest;
}

inline void colourOnPaper(engine::TextLabel& label, engine::Color color) {
    label.setColor(color);
    // A wider outline would fill the gaps in the letters.
    label.setOutline({0x1d, 0x0f, 0x07}, isLightOnPaper(color) ? 1.0f : 0.0f);
}
