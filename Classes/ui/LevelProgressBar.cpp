// A bar that grows at an even pace.
#include "Classes/ui/LevelProgressBar.h"

#include <algorithm>

#include "engine/action.h"
#include "engine/nine_slice.h"

namespace {

// Stretches one picture sideways to show a value as a share of a maximum. Both public ways of
// setting a value pass through `take`, which checks and stores the numbers and stops a running
// growth; the scale is then set at once or animated. The callback follows only a finished
// animation, not a refused or interrupted one.
constexpr float kPointsPerSecond = 300;

}  // namespace

LevelProgressBar::LevelProgressBar(Size size, const std::string& picture)
    : m_bar(NineSlice::fromFile(picture)), m_size(size) {
    if (!m_bar)
        return;
    m_bar->setContentSize(size);
    // Anchored at its left end, the picture grows to the right only.
    m_bar->setAnchor({0, 0.5f});
    m_bar->setPosition(0, 1);
    m_bar->setVisible(false);
    addChild(m_bar);
}

bool LevelProgressBar::take(unsigned from, unsigned maximum, unsigned to) {
    if (!m_bar || maximum == 0 || from > to || from > maximum)
        return false;
    m_start = static_cast<float>(from);
    m_maximum = static_cast<float>(maximum);
    m_target = static_cast<float>(std::min(to, maximum));
    m_bar->stopAllActions();
    m_bar->setVisible(true);
    return true;
}

void LevelProgressBar::runIncreaseAction(unsigned from, unsigned maximum, unsigned to) {
    if (!take(from, maximum, to))
        return;
    m_bar->setScaleX(scaleOf(m_start));
    // Going from 50 to 150 of 200 on a bar 600 wide covers 300 points, which takes one second.
    const float seconds = (m_target - m_start) / m_maximum * m_size.width / kPointsPerSecond;
    m_bar->runAction(sequence({scaleTo(seconds, scaleOf(m_target), 1), call([this] {
                                   // Calls a copy, since the callback may itself set another one.
                                   if (const auto grown = m_grown)
                                       grown();
                               })}));
}

void LevelProgressBar::setProgress(unsigned from, unsigned maximum, unsigned to) {
    if (take(from, maximum, to))
        m_bar->setScaleX(scaleOf(m_target));
}
