// A piece of advice after a defeat: the player's leader tells what would make the team stronger, and leads
// there. The arrows, or a swipe, turn to the piece before or after it.
#pragma once

#include <functional>
#include <string>

#include "Classes/ui/PopBox.h"
#include "engine/sprite.h"

class LoseGuide : public ModalLayer, public DesignerOwner {
public:
    struct Advice {
        std::string layoutKey;
        int speaker = 0;  // a kind of card
        std::function<void()> confirm;
        std::function<void()> left, right;  // empty: that is the end, and its arrow hides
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
