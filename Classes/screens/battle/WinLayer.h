// The result of a battle. After a victory the numbers slide in, the score counts up and stars appear. Then a
// touch opens the next page.
#pragma once

#include "Classes/battle/ResultShow.h"
#include "engine/control_button.h"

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
    void StartIncrease();
    void EnableSkip();

    enum { rounds, kills, falls, points };
    ResultShow m_show{{"total_round", "max_kill", "total_fall", "total_point"}};
    Ref<Node> m_lines;
    Ref<ControlButton> m_replayBtn;
    float m_elapsed = 0;
    bool m_mayLeave = false;
};
