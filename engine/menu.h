// A menu holds items that are shown, hidden, scaled and switched off together.
#pragma once

#include <functional>

#include "engine/control_button.h"
#include "engine/node.h"

namespace engine {

// A button made of pictures or of a label.
class MenuItem : public ControlButton {
public:
    // `selected` and `disabled` may be null.
    static Ref<MenuItem> make(Node* normal, Node* selected, Node* disabled,
                              std::function<void(MenuItem&)> handler);
    static Ref<MenuItem> make(Label* label, std::function<void(MenuItem&)> handler);
};

class Menu : public Layer {
public:
    Menu() { setPosition(0, 0); }
    static Ref<Menu> make(std::initializer_list<MenuItem*> items);
    void addChild(Node* child, int z, int tag) override;
    using Layer::addChild;

    void setEnabled(bool enabled) { m_enabled = enabled; }
    bool isEnabled() const { return m_enabled; }
    // Sets the touch number of all items, also of items added later.
    void setTouchNumber(int number) override;
    // Places the items one below the other around the menu's position.
    void alignVertically(float gap);

private:
    bool m_enabled = true;
};

}  // namespace engine
