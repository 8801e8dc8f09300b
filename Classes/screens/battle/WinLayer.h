// Won or lost: the figures of a battle slide in, the score counts up, stars appear. A touch goes on.
#pragma once

#include <array>

#include "Classes/core/names.h"
#include "engine/control_button.h"
#include "engine/designer.h"
#include "engine/label.h"

class WinLayer : public Layer, public DesignerOwner {
public:
    void onEnter() override;
    void onExit() override;
    void bind(Bindings& file) override;
    bool touchBegan(Touch&) override { return true; }
    void touchEnded(Touch& touch) override;

private:
    void writeFigures();
    void showVictory();
    void showDefeat();
    void showGlow(const char* key);
    void slideIn(const Ref<TextLabel>& label, float delay);
    void StartIncrease();

    enum { rounds, kills, falls, points, rows };
    std::array<Ref<TextLabel>, rows> m_captions, m_values;
    Ref<Node> m_winArt, m_loseArt, m_lines;
    Ref<TextLabel> m_skipTip;
    Ref<ControlButton> m_replayBtn;
    float m_elapsed = 0;
    bool m_mayLeave = false;
};
