// A bar that grows from one value to another at an even pace, then calls back, so that several level-ups can
// follow one another.
#pragma once

#include <functional>
#include <string>

#include "Classes/core/names.h"
#include "engine/sprite.h"

class LevelProgressBar : public Node {
public:
    LevelProgressBar(Size size, const std::string& picture);
    void setBarCallBack(std::function<void()> grown) { m_grown = std::move(grown); }
    void runIncreaseAction(unsigned from, unsigned maximum, unsigned to);
    // Shows the value `to` at once.
    void setProgress(unsigned from, unsigned maximum, unsigned to);

private:
    bool take(unsigned from, unsigned maximum, unsigned to);
    float scaleOf(float value) const { return value / m_maximum; }

    Ref<Sprite> m_bar;
    Size m_size;
    float m_start = 0, m_maximum = 0, m_target = 0;
    std::function<void()> m_grown;
};
