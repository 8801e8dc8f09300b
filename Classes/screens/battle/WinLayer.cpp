// The result of a battle.
#include "Classes/screens/battle/WinLayer.h"

#include <algorithm>

#include "Classes/battle/BattleRewards.h"
#include "Classes/battle/BattleRoad.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/state/BattleState.h"
#include "engine/audio.h"
#include "engine/color_layer.h"
#include "engine/touch.h"

namespace {

// Shows the stored result of the last battle and holds the player until it has been presented.
// Entering loads the layout and writes the figures before the show opens. A defeat allows leaving
// at once, while a victory first runs a chain of delayed steps that ends in EnableSkip.
constexpr float increase_time = 0.4f, show_interval = 0.1f, text_movein_time = 0.1f;

const BattleProgress& record() {
    return battleState().result;
}

}  // namespace

void WinLayer::bind(Bindings& file) {
    m_show.bind(file);
    file.member("replay_btn", m_replayBtn);
    file.member("lines", m_lines);
    file.button("replay_click", replayResult);
}

void WinLayer::onEnter() {
    Layer::onEnter();
    listenToTouches(0, false);
    addChild(create<ColorLayer>(Color{0, 0, 0}, 200), -1);
    loadDesignerFile(*this, "win_ccbi");
    writeFigures();
    const bool won = isWon(record());
    battleState().isLosed = !won;
    m_show.open(*this, won);
    const bool replays = !won && battleState().isResultReplayable;
    m_replayBtn->setVisible(replays);
    m_replayBtn->setEnabled(replays);
    m_lines->setVisible(!replays);
    if (won)
        showVictory();
    else
        EnableSkip();
}

void WinLayer::onExit() {
    audio().stopMusic();
    removeAllChildren();
    Layer::onExit();
}

void WinLayer::writeFigures() {
    const BattleResult& result = record().result;
    // The order follows the enum rounds, kills, falls, points. The score starts at 0 and stays
    // hidden until the other figures have slid in.
    m_show.write({result.total_round, mostKills(record()), result.total_fall, 0});
    m_show.value(points).setVisible(false);
}

void WinLayer::showVictory() {
    constexpr float d = show_interval;
    m_show.slideIn(d, text_movein_time);
    // With d = 0.1 the count runs from 0.5 s to about 0.9 s, the stars come at 1.0, 1.1 and 1.2 s,
    // and leaving is possible from 1.3 s, even if fewer than three stars were won.
    after(4 * d + text_movein_time, [this] {
        m_show.value(points).setVisible(true);
        StartIncrease();
    });
    for (int star = 0; star < starsOf(record().result); ++star)
        ResultShow::showStar(*this, star, 6 * d + increase_time + static_cast<float>(star) * d);
    after(6 * d + increase_time + 3 * d, [this] { EnableSkip(); });
}

void WinLayer::EnableSkip() {
    m_mayLeave = true;
    m_show.showSkipTip();
}

void WinLayer::StartIncrease() {
    m_elapsed = 0;
    startTimer("score", {.interval = 0.05f, .repeats = 100}, [this](float seconds) {
        // The cap makes the last text the exact total: for 3000 points, 0.2 s shows about 1500 and
        // 0.4 s shows 3000. The timer then stops itself, after about 8 of its 100 repeats.
        m_elapsed = std::min(increase_time, m_elapsed + seconds);
        m_show.value(points).setText(std::to_string(
            static_cast<int>(static_cast<float>(record().result.total_point) * (m_elapsed / increase_time))));
        if (m_elapsed >= increase_time)
            stopTimer("score");
    });
}

void WinLayer::touchEnded(Touch& touch) {
    // The replay button takes its own touches.
    const bool isOnReplay =
        m_replayBtn->isVisible() && m_replayBtn->boundingBox().contains(touch.start(*this));
    if (!m_mayLeave || isOnReplay)
        return;
    if (const auto finished = battleState().resultFinished)
        finished();
}
