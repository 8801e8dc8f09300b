// Fills an experience bar through several levels: to the end of one level, then through the next.
#pragma once

#include <functional>

#include "Classes/ui/LevelProgressBar.h"

// Converts experience into levels.
struct ExperienceScale {
    std::function<int(int experience)> levelAt;
    std::function<int(int level)> startOf;  // the experience at which a level begins
    int lastLevel = 0;
};

class ExperienceSteps {
public:
    // The growing bar calls this object, which must therefore exist as long as the bar is on stage.
    explicit ExperienceSteps(LevelProgressBar& bar, std::function<void(int level)> levelReached = {},
                             std::function<void()> arrived = {});
    // Shows `experience`, adds `gained` level by level, then calls `arrived`: at once if `gained` is 0.
    void start(ExperienceScale scale, int experience, int gained = 0);
    void stop();
    bool isDone() const { return m_done; }

private:
    void step();

    const Ref<LevelProgressBar> m_bar;
    std::function<void(int)> m_levelReached;
    std::function<void()> m_arrived;
    ExperienceScale m_scale;
    int m_experience = 0, m_gain = 0;
    bool m_done = true;
};
