// Plays the tutorial as a new player would: reads the dialogues, taps what a lesson points at, and drags the
// card to its place. Each step must work at the first attempt: a second tap would hide a failure.
#pragma once

#include <stdexcept>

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
// What is on the screen, to tell whether a tap has changed anything: the visible nodes and the texts.
struct View {
    std::vector<const engine::Node*> pieces;
    std::string texts;
    bool operator==(const View&) const = default;
};
inline View view() {
    View all;
    sight::visit(*engine::director().runningScene(), [&](engine::Node& node) {
        all.pieces.push_back(&node);
        if (const auto* const label = dynamic_cast<const engine::Label*>(&node))
            all.texts += label->text() + '\n';
    });
    return all;
}
// Turns to the next page of a dialogue, by a tap on its button. False if no dialogue is open.
inline bool turnDialoguePage() {
    auto* const talk = sight::find<TalkBox>();
    engine::ControlButton* const button = talk ? buttonOf(*talk) : nullptr;
    if (button)
        fingers::tap(*button);
    return button != nullptr;
}
// Drags the card from a random point on it to about where it belongs.
inline void dragCard(const Lesson& lesson) {
    const engine::Point home = lesson.page()->placeOf("spt1");
    const engine::Size size = SuperCard::kSize * 0.4f;
    const engine::Point from =
        fingers::somewhereIn({home - engine::Point{size.width, size.height} * 0.5f, size});
    fingers::drag(from, from + lesson.page()->placeOf("spt4") - home + engine::Point{20, 20});
}
// Does what the tutorial asks for just now. False if it asks for nothing.
inline bool tryStep() {
    if (turnDialoguePage())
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
    const auto* const tutorial = sight::find<TutorialsManagerLayer>();
    const bool mayCarry = tutorial && tutorial->stage() == FRESHER_4_4 && lesson->step() == 0;
    if (mayCarry)
        dragCard(*lesson);
    return mayCarry;
}
// Throws if `act` has done something, but the screen still looks the same.
inline bool actVisibly(bool (*act)()) {
    const View before = view();
    if (!act())
        return false;
    if (view() == before)
        throw std::runtime_error("nothing happens:\n" + before.texts);
    return true;
}
inline bool readDialogue() {
    return actVisibly(turnDialoguePage);
}
// Takes the next step of the tutorial. False if the tutorial asks for nothing, as during an animation.
inline bool playStep() {
    return actVisibly(tryStep);
}
// Takes two steps at once while a second finger touches the screen, in another place each turn.
inline void playTwoSteps(int turn) {
    const engine::Point anywhere{40.0f + static_cast<float>(turn * 97 % 560),
                                 60.0f + static_cast<float>(turn * 211 % 900)};
    fingers::down(anywhere, 1);
    tryStep();
    tryStep();
    fingers::up(anywhere, 1);
}
// Taps "Skip" where it is offered and no dialogue is open, otherwise takes the next step.
inline void skipOrPlayStep() {
    actVisibly([] {
        engine::ControlButton* const out = sight::find<TalkBox>() ? nullptr : sight::button("Skip");
        if (out)
            fingers::tap(*out);
        return out != nullptr || tryStep();
    });
}

}  // namespace newcomer
