// Picture states: the situations of each screen that the picture run shows, checks and saves.
//
//     static const Pictures kMail{"mail", {{"empty", SCENE_MAIL, [] {}}, {"full", SCENE_MAIL, fillMailbox}}};
#pragma once

#include <algorithm>
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "Classes/core/SceneId.h"
#include "Classes/core/books/Books.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/ui/PopBox.h"
#include "Classes/ui/WaitProgress.h"
#include "engine/director.h"
#include "engine/node.h"
#include "tests/support/fingers.h"
#include "tests/support/sight.h"

struct PictureState {
    std::string name;
    SCENE_ID scene = SCENE_NONE;     // opened after `prepare`; SCENE_NONE: `prepare` shows something itself
    std::function<void()> prepare;   // sets the state that the screen shows
    float seconds = 1;               // played before the picture is taken
    std::function<void()> act = {};  // what a player does half a second before the picture
    // Findings of the check (tests/support/screen_check.h) that contain one of these texts are intended in
    // this state. What is intended in all states is marked in the layout.
    std::vector<std::string> meant = {};

    bool allows(std::string_view finding) const {
        return std::ranges::any_of(
            meant, [&](const std::string& part) { return finding.find(part) != std::string_view::npos; });
    }
};

class Pictures {
public:
    Pictures(std::string feature, std::vector<PictureState> states) {
        for (PictureState& state : states) {
            state.name = feature + "_" + state.name;
            all().push_back(std::move(state));
        }
    }
    static std::vector<PictureState>& all() {
        static std::vector<PictureState> states;
        return states;
    }
};

// Thrown when a state lacks a button or node that it needs. The picture run logs an error and goes on.
struct Missing : std::runtime_error {
    using std::runtime_error::runtime_error;
};
inline void tapButton(const std::string& title) {
    const engine::ControlButton* const button = sight::button(title);
    if (!button)
        throw Missing("no button \"" + title + "\"");
    fingers::tap(*button);
}
template <class T>
T& shown() {
    T* const found = sight::find<T>();
    if (!found)
        throw Missing(std::string("nothing shows ") + typeid(T).name());
    return *found;
}

// Removes the wait covers, as if the page had its answers. This happens before each `act`.
inline void endWaits() {
    while (auto* const wait = sight::find<WaitProgress>())
        wait->end();
}

// Calls a reply's callback on all pages shown, but not on the books: `prepare` has set the state already.
inline void tellPages(const std::function<void(IEventObserver&)>& reply) {
    endWaits();
    sight::visit(*engine::director().runningScene(), [&reply](engine::Node& node) {
        if (auto* screen = dynamic_cast<IEventObserver*>(&node))
            reply(*screen);
    });
}
// Delivers a reply as the connection does, to the books first and then to the pages:
//     hear([&reply](IEventObserver& screen) { screen.OnEvolutionResultCallback(reply); });
inline void hear(const std::function<void(IEventObserver&)>& reply) {
    for (IEventObserver* const book : books())
        reply(*book);
    tellPages(reply);
}

// Removes wait covers and boxes: without a server, covers would stay and boxes would report errors.
inline void uncover() {
    std::vector<engine::Ref<engine::Node>> covers;
    sight::visit(*engine::director().runningScene(), [&covers](engine::Node& node) {
        if (dynamic_cast<WaitProgress*>(&node) || dynamic_cast<PopBox*>(&node))
            covers.emplace_back(&node);
    });
    for (const auto& cover : covers)
        cover->removeFromParent();
}

// Plays frames without drawing them. For a film, the picture run sets a function that draws them.
inline std::function<void(double)> playUnseen = [](double seconds) {
    const auto drawer = engine::director().setDrawer(nullptr);
    for (double left = seconds; left > 0; left -= 1.0 / 60)
        engine::director().frame(1.0 / 60);
    engine::director().setDrawer(drawer);
};
