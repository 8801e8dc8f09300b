// Groups of menu items.
#include "engine/menu.h"

namespace engine {

// Without a `selected` picture a press would look the same, so the item zooms instead. An empty
// `handler` adds none, because calling an empty `std::function` throws.
Ref<MenuItem> MenuItem::make(Node* normal, Node* selected, Node* disabled,
                             std::function<void(MenuItem&)> handler) {
    auto item = create<MenuItem>();
    item->setZoomsOnTouch(selected == nullptr);
    item->setBackground(normal);
    if (selected)
        item->setBackground(selected, ButtonState::highlighted);
    if (disabled)
        item->setBackground(disabled, ButtonState::disabled);
    if (handler)
        item->addHandler(
            ButtonEvent::upInside,
            [handler = std::move(handler)](ControlButton& sender, int) {
                handler(static_cast<MenuItem&>(sender));
            },
            "menu");
    return item;
}

// With no pictures `selected` is null, so a label item zooms on touch.
Ref<MenuItem> MenuItem::make(Label* label, std::function<void(MenuItem&)> handler) {
    auto item = make(nullptr, nullptr, nullptr, std::move(handler));
    item->setTitleLabel(label);
    return item;
}

Ref<Menu> Menu::make(std::initializer_list<MenuItem*> items) {
    auto menu = create<Menu>();
    for (MenuItem* item : items)
        menu->addChild(item);
    return menu;
}

void Menu::addChild(Node* child, int z, int tag) {
    Layer::addChild(child, z, tag);
    // The base refuses a null child, hence the check. A child that doesn't listen yet keeps its
    // own number until `setTouchNumber` runs.
    if (child && child->listensToTouches())
        child->setTouchNumber(touchNumber());
}

void Menu::setTouchNumber(int number) {
    Layer::setTouchNumber(number);
    for (const Ref<Node>& item : children())
        item->setTouchNumber(number);
}

void Menu::alignVertically(float gap) {
    // Starts at `-gap` because n items have n - 1 gaps. Heights 40 and 20 with gap 10 give 70, so
    // `y` starts at 35 and the items are placed at 15 and -25. Hidden items take up room too.
    float height = -gap;
    for (const Ref<Node>& item : children())
        height += item->contentSize().height * item->scaleY() + gap;
    float y = height / 2;
    for (const Ref<Node>& item : children()) {
        const float own = item->contentSize().height * item->scaleY();
        item->setPosition(0, y - own / 2);
        y -= own + gap;
    }
}

}  // namespace engine
