// Finds what is visible on the running scene: buttons, texts, nodes of a class.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/control_button.h"
#include "engine/director.h"
#include "engine/label.h"

namespace sight {

// Calls `look` for `node` and all visible nodes in it: parents before their children, lower children first.
inline void visit(engine::Node& node, const std::function<void(engine::Node&)>& look) {
    if (!node.isVisible())
        return;
    look(node);
    for (const auto& child : std::vector(node.children()))
        visit(*child, look);
}
inline engine::ControlButton* button(const std::string& title) {
    engine::ControlButton* found = nullptr;
    visit(*engine::director().runningScene(), [&](engine::Node& node) {
        auto* button = dynamic_cast<engine::ControlButton*>(&node);
        if (button && button->title() == title && button->isEnabled())
            found = button;
    });
    return found;
}
// The topmost visible node of this class, or null.
template <class T>
T* find() {
    T* found = nullptr;
    visit(*engine::director().runningScene(), [&](engine::Node& node) {
        if (auto* one = dynamic_cast<T*>(&node))
            found = one;
    });
    return found;
}
template <class T>
int count(engine::Node& root) {
    int found = 0;
    visit(root, [&](engine::Node& node) { found += dynamic_cast<T*>(&node) != nullptr; });
    return found;
}
inline bool sees(const std::string& text) {
    bool found = false;
    visit(*engine::director().runningScene(), [&](engine::Node& node) {
        auto* label = dynamic_cast<engine::Label*>(&node);
        auto* button = dynamic_cast<engine::ControlButton*>(&node);
        found = found || (label && label->text() == text) || (button && button->title() == text);
    });
    return found;
}

}  // namespace sight
