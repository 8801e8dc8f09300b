// Goes through lessons as a newcomer would: reads what is said, taps where the finger points, and carries the
// card to its place.
#pragma once

#include "Classes/screens/tutorial/TutorialsManagerLayer.h"
#include "Classes/ui/TalkBox.h"
#include "engine/control_button.h"
#include "share/include/LocaleConfig.h"
#include "tests/support/fingers.h"
#include "tests/support/sight.h"

namespace newcomer {

inline engine::ControlButton* buttonOf(engine::Node& box) {
    engine::ControlButton* found = nullptr;
    sight::visit(box, [&](engine::Node& node) {
        if (auto* button = dynamic_cast<engine::ControlButton*>(&node); button && button->isEnabled())
            found = button;
    });
    return found;
}
// The next page of a talk. False when nobody speaks.
inline bool listens() {
    auto* const talk = sight::find<TalkBox>();
    engine::ControlButton* const button = talk ? buttonOf(*talk) : nullptr;
    if (button)
        fingers::tap(*button);
    return button != nullptr;
}
// False while there is nothing to do but to watch.
inline bool goesOn() {
    if (listens())
        return true;
    if (engine::ControlButton* const ok = sight::button(LocalizedText("alertview_confirm"))) {
        fingers::tap(*ok);
        return true;
    }
    const auto* const lesson = sight::find<Lesson>();
    if (!lesson)
        return false;
    if (const engine::Node* const target = lesson->target()) {
        fingers::tap(*target);
        return true;
    }
    if (const auto* const tutorial = sight::find<TutorialsManagerLayer>();
        tutorial && tutorial->stage() == FRESHER_4_4 && lesson->step() == 0) {
        fingers::drag(lesson->page()->placeOf("spt1"), lesson->page()->placeOf("spt4"));
        return true;
    }
    return false;
}
// Twice in haste, while a second finger lies somewhere else each turn.
inline void hurries(int turn) {
    const engine::Point anywhere{40.0f + static_cast<float>(turn * 97 % 560),
                                 60.0f + static_cast<float>(turn * 211 % 900)};
    fingers::down(anywhere, 1);
    goesOn();
    goesOn();
    fingers::up(anywhere, 1);
}
// By the way out, where there is one.
inline void skips() {
    if (listens())
        return;
    if (engine::ControlButton* const out = sight::button("Skip"))
        fingers::tap(*out);
    else
        goesOn();
}

}  // namespace newcomer
