// Fills an experience bar through several levels.
#include "Classes/ui/ExperienceSteps.h"

#include <algorithm>

// Leads a bar through a gain of experience as a chain of runs. `start` sets the amounts and makes
// the first `step`; the bar's callback then makes the next one, until the gain is used up.
// `m_experience` is the point reached, `m_gain` what is still to come, and `m_done` ends the
// chain.
ExperienceSteps::ExperienceSteps(LevelProgressBar& bar, std::function<void(int level)> levelReached,
                                 std::function<void()> arrived)
    : m_bar(&bar), m_levelReached(std::move(levelReached)), m_arrived(std::move(arrived)) {
    bar.setBarCallBack([this] { step(); });
}

void ExperienceSteps::start(ExperienceScale scale, int experience, int gained) {
    m_scale = std::move(scale);
    const int most = std::max(0, m_scale.startOf(m_scale.lastLevel));
    m_experience = std::clamp(experience, 0, most);
    // Nothing counts beyond the start of the last level: if that is 1000, a gain of 100 on 950
    // shrinks to 50.
    m_gain = std::clamp(gained, 0, most - m_experience);
    m_done = false;
    step();
}

void ExperienceSteps::stop() {
    m_bar->stopAllActions();
    m_bar->stopAllTimers();
    m_gain = 0;
    // A callback that still arrives now finds nothing to do, and `arrived` isn't called.
    m_done = true;
}

// A level's bar stops one experience point before the next level. The next step reaches that level, and
// reports it.
void ExperienceSteps::step() {
    if (m_done)
        return;
    const int level = m_scale.levelAt(m_experience);
    const int start = m_scale.startOf(level);
    const int span = m_scale.startOf(std::min(level + 1, m_scale.lastLevel)) - start;
    const int from = m_experience - start;
    const auto run = [this](int first, int whole, int last) {
        m_bar->runIncreaseAction(static_cast<unsigned>(std::max(0, first)),
                                 static_cast<unsigned>(std::max(0, whole)),
                                 static_cast<unsigned>(std::max(0, last)));
    };
    if (m_gain <= 0 || span <= 1) {
        m_done = true;
        // The last level has a span of 0 and shows a full bar, 1 of 1. `m_done` is already set, so
        // this run's callback ends the chain.
        run(span > 0 ? from : 1, span > 0 ? span : 1, span > 0 ? from : 1);
        if (m_arrived)
            m_arrived();
        return;
    }
    // In a level from 100 to 200, with experience 130 and a gain of 50, the bar runs from 30 to 80
    // of 99, and the next step finishes.
    if (m_gain < span - from) {
        const int to = from + std::exchange(m_gain, 0);
        m_experience = start + to;
        run(from, span - 1, to);
        return;
    }
    if (span - from > 1) {
        // With a gain of 90 instead, 69 points fill the bar up to 199, and 21 remain for the next
        // steps.
        m_gain -= span - from - 1;
        m_experience += span - from - 1;
        run(from, span - 1, span - 1);
        return;
    }
    --m_gain;
    ++m_experience;
    const int reached = m_scale.levelAt(m_experience);
    if (m_levelReached)
        m_levelReached(reached);
    const int next = m_scale.startOf(std::min(reached + 1, m_scale.lastLevel)) - m_scale.startOf(reached);
    // Shows the new level's empty bar; the callback of this run carries on with the rest of the
    // gain.
    if (next > 1)
        run(0, next - 1, 0);
    else
        step();  // the last level: the bar is full
}
