// Arrows that turn what they stand beside.
#include "Classes/ui/Arrows.h"

#include "Classes/core/Sounds.h"
#include "Classes/ui/Effects.h"
#include "engine/control_button.h"

void Arrows::bind(Bindings& file) {
    file.member("left", m_left);
    file.member("right", m_right);
}

void Arrows::turn(Node& subject, const std::function<void(int step)>& turned, float inward) const {
    constexpr float kOutward = 8, kAbove = 20;  // points around an arrow, for broad fingers
    constexpr int kTag = 1;
    for (const auto& [arrow, step] : {std::pair{m_left, -1}, {m_right, 1}}) {
        if (!arrow)
            continue;
        const Size size = arrow->contentSize();
        const float point = 1 / std::max(0.1f, arrow->scale());
        const auto button = create<ControlButton>();
        button->setPreferredSize(
            {size.width + (kOutward + inward) * point, size.height + 2 * kAbove * point});
        button->setPosition(size.width / 2 + static_cast<float>(step) * (kOutward - inward) * point / 2,
                            size.height / 2);
        button->setTouchNumber(-1);  // before a list that it lies on
        button->setQuick(true);
        button->onClick([subject = Weak<Node>(&subject), turned, step] {
            if (!subject)
                return;
            playClick();
            turned(step);
        });
        arrow->removeChildByTag(kTag);
        arrow->addChild(button, 0, kTag);
    }
}

void Arrows::show(bool left, bool right) const {
    if (m_left)
        m_left->setVisible(left);
    if (m_right)
        m_right->setVisible(right);
}

void Arrows::blink() const {
    for (const auto& arrow : {m_left, m_right})
        if (arrow) {
            arrow->stopAllActions();
            arrow->runAction(blinking());
        }
}
