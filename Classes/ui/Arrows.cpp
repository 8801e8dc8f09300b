// The two arrows that turn pages.
#include "Classes/ui/Arrows.h"

#include "Classes/ui/Effects.h"
#include "engine/control_button.h"

// Turns two sprites, taken from a layout or given to the constructor, into page arrows. Call bind
// before turn, because turn sizes its buttons by the sprites held at that moment and attaches them
// there.
void Arrows::bind(Bindings& file) {
    file.member("left", m_left);
    file.member("right", m_right);
}

void Arrows::turn(Node& subject, const std::function<void(int step)>& turned) const {
    constexpr int kTag = 1;
    for (const auto& [arrow, step] : {std::pair{m_left, -1}, {m_right, 1}}) {
        const Size size = arrow->contentSize();
        const auto button = create<ControlButton>();
        button->setPreferredSize(size);
        button->setPosition(size.width / 2, size.height / 2);
        button->setTouchNumber(-1);  // gets touches before a list beneath the arrow
        // The weak reference keeps a tap from calling turned once the subject is gone.
        button->onClick([subject = Weak<Node>(&subject), turned, step] {
            if (!subject)
                return;
            turned(step);
        });
        // Removes the button of an earlier call, so that one tap doesn't turn the page twice.
        arrow->removeChildByTag(kTag);
        arrow->addChild(button, 0, kTag);
    }
}

void Arrows::show(bool left, bool right) const {
    m_left->setVisible(left);
    m_right->setVisible(right);
}

void Arrows::blink() const {
    for (const auto& arrow : {m_left, m_right}) {
        // Without this, repeated calls would pile up blinking actions on the same arrow.
        arrow->stopAllActions();
        arrow->runAction(blinking());
    }
}
