// The result of a battle.
#include "Classes/screens/battle/WinLayer.h"

#include <algorithm>

#include "Classes/battle/Battle.h"
#include "Classes/battle/BattleRewards.h"
#include "Classes/battle/BattleRoad.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/Sounds.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/screens/battle/BattleResultParts.h"
#include "Classes/ui/SuperAnimation.h"
#include "engine/action.h"
#include "engine/audio.h"
#include "engine/color_layer.h"
#include "engine/touch.h"

namespace {

constexpr float increase_time = 0.4f, show_interval = 0.1f, text_movein_time = 0.1f;
constexpr float kBeside = 600;  // where the rows wait
constexpr int kWon = 91, kLost = 90;

const BattleProgress& record() {
    return battleState().result;
}

}  // namespace

void WinLayer::bind(Bindings& file) {
    constexpr const char* kNames[rows] = {"total_round", "max_kill", "total_fall", "total_point"};
    for (int row = 0; row < rows; ++row) {
        file.member(formatText("%s_label", kNames[row]), m_captions[row]);
        file.member(kNames[row], m_values[row]);
    }
    file.member("win_front", m_winArt);
    file.member("lose_front", m_loseArt);
    file.member("skip_tip", m_skipTip);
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
    g_before_battle_exp = g_my_player_info.exp;
    const bool won = isWon(record());
    battleState().isLosed = !won;
    for (const auto& [art, shows] : {std::pair(m_winArt, won), std::pair(m_loseArt, !won)})
        if (art)
            art->setVisible(shows);
    const bool replays = !won && battleState().isResultReplayable;
    if (m_replayBtn) {
        m_replayBtn->setVisible(replays);
        m_replayBtn->setEnabled(replays);
    }
    if (m_lines)
        m_lines->setVisible(!replays);
    if (won)
        showVictory();
    else
        showDefeat();
    if (m_skipTip)
        m_skipTip->runAction(forever(sequence({fadeOut(0.5f), fadeIn(0.5f)})));
}

void WinLayer::onExit() {
    audio().stopMusic();
    removeAllChildren();
    Layer::onExit();
}

void WinLayer::writeFigures() {
    const BattleResult& result = record().result;
    write(m_values[rounds], result.total_round);
    write(m_values[kills], record().kill_record.empty() ? 0 : record().kill_record.back().killer_record);
    write(m_values[falls], result.total_fall);
    write(m_values[points], 0);
    for (const auto* row : {&m_captions, &m_values})
        for (const auto& label : *row)
            if (label)
                label->setPositionX(label->position().x - kBeside);
    if (m_values[points])
        m_values[points]->setVisible(false);
}

void WinLayer::showGlow(const char* key) {
    const auto glow = create_sprite(key);
    if (!glow)
        return;
    glow->setPosition(320, 600);
    glow->runAction(forever(rotateBy(1, 45)));
    addChild(glow, -1);
}

void WinLayer::slideIn(const Ref<TextLabel>& label, float wait) {
    if (label)
        label->runAction(sequence({delay(wait), moveBy(text_movein_time, {kBeside, 0})}));
}

void WinLayer::showVictory() {
    constexpr float d = show_interval;
    showGlow("shengliguangmang_png");
    for (int row = 0; row < rows; ++row) {
        slideIn(m_captions[row], static_cast<float>(row + 1) * d);
        slideIn(m_values[row], static_cast<float>(row + 1) * d);
    }
    after(4 * d + text_movein_time, [this] {
        if (m_values[points])
            m_values[points]->setVisible(true);
        StartIncrease();
    });
    for (int star = 0; star < starsOf(record().result); ++star) {
        constexpr float kStays = 10'000'000;
        const auto animation = CreateAnimation(LookupAnimationConfigByName("print_star"), kStays,
                                               6 * d + increase_time + static_cast<float>(star) * d);
        if (!animation)
            break;
        animation->setScale(0.75f);  // side by side
        animation->setPosition(249 + 68 * static_cast<float>(star), 460);
        addChild(animation);
    }
    playJingle(kWon);
    after(6 * d + increase_time + 3 * d, [this] { m_mayLeave = true; });
}

void WinLayer::showDefeat() {
    showGlow("shibaiguangmang_png");
    playJingle(kLost);
    m_mayLeave = true;
}

void WinLayer::StartIncrease() {
    m_elapsed = 0;
    startTimer("score", {.interval = 0.05f, .repeats = 100}, [this](float seconds) {
        m_elapsed = std::min(increase_time, m_elapsed + seconds);
        write(m_values[points], static_cast<int>(static_cast<float>(record().result.total_point) *
                                                 (m_elapsed / increase_time)));
        if (m_elapsed >= increase_time)
            stopTimer("score");
    });
}

void WinLayer::touchEnded(Touch& touch) {
    // The replay button takes its own touches.
    const bool isOnReplay =
        m_replayBtn && m_replayBtn->isVisible() && m_replayBtn->boundingBox().contains(touch.start(*this));
    if (!m_mayLeave || isOnReplay)
        return;
    if (const auto finished = battleState().resultFinished)
        finished();
}
