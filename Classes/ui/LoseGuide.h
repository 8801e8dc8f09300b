// Advice after a defeat: the player's leader says what would make the team stronger, and a button leads
// there. The arrows, or a swipe, turn to the next or previous advice.
#pragma once

#include <functional>
#include <string>

#include "Classes/ui/PopBox.h"
#include "engine/sprite.h"

class LoseGuide : public ModalLayer, public DesignerOwner {
public:
    struct Advice {
        std::string layoutKey;
        int speaker = 0;  // config id of the card that speaks
        std::function<void()> confirm;
        std::function<void()> left, right;  // empty: no more advice on that side, its arrow is hidden
        std::size_t page = 0, pages = 1;
    };
    explicit LoseGuide(Advice advice) : m_advice(std::move(advice)) {}
    bool init() override;
    void bind(Bindings& file) override;

    void touchEnded(Touch& touch) override;

private:
    void turn(const std::function<void()>& next);
    void addDots();

    const Advice m_advice;
    Ref<ControlButton> m_confirmBtn, m_cancelBtn, m_leftBtn, m_rightBtn;
    Ref<Sprite> m_figure;
    Ref<TextLabel> m_name;
};
