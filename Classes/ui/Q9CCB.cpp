// Shows a layout file that has no class of its own.
#include "Classes/ui/Q9CCB.h"

// Loads a layout file and sorts its named nodes by kind, so that a page can reach them without a
// class for each layout. `init` reads the file with this object as owner, `bind` fills the maps
// and passes button events to `clicked`, and the setters look their nodes up in those maps. `init`
// succeeds even if the file gave no root.
bool Q9CCB::init() {
    m_root = readDesignerFile(m_file, this);
    if (m_root)
        addChild(m_root);
    return true;
}

void Q9CCB::bind(Bindings& file) {
    file.members([this](std::string_view name, Node& node) {
        // Puts the node into the first map whose type fits and reports whether it did, which ends
        // the chain below. The order therefore matters for types that derive from one another. A
        // second node of the same kind and name replaces the first.
        const auto take = [&]<class T>(ByName<T>& members) {
            T* const typed = dynamic_cast<T*>(&node);
            if (typed)
                members[std::string(name)] = typed;
            return typed != nullptr;
        };
        return take(m_labels) || take(m_bmlabels) || take(m_sprites) || take(m_buttons) || take(m_layers);
    });
    file.button("", [this](ControlButton& sender, int event) { clicked(sender, event); });
}

// A button may have several names: calls a handler that was set for one of them.
void Q9CCB::clicked(ControlButton& sender, int event) {
    // Names without a handler, or with an empty one, are passed over, and the search goes on with
    // the button's other names.
    for (const auto& [name, button] : m_buttons) {
        const auto selector = button.get() == &sender ? m_selectors.find(name) : m_selectors.end();
        if (selector != m_selectors.end() && selector->second) {
            // Works on a copy, so the handler may replace its own entry while it runs.
            const Selector handler = selector->second;
            return handler(sender, event);
        }
    }
}

void Q9CCB::setSelector(const std::string& button, std::function<void()> handler) {
    // Replaces an earlier handler of that name. The given function must not be empty, since the
    // wrapper around it counts as set.
    selector_of(button) = [handler = std::move(handler)](ControlButton&, int) { handler(); };
}

void Q9CCB::setLabelString(const std::string& name, const std::string& text) {
    if (TextLabel* const found = label(name))
        found->setText(text);
}

void Q9CCB::setBmlabelString(const std::string& name, const std::string& text) {
    if (BitmapLabel* const found = bmlabel(name))
        found->setText(text);
}

void Q9CCB::setSpritePic(const std::string& name, const std::string& picture) {
    Sprite* const found = sprite(name);
    if (found && !picture.empty())
        found->setFile(picture);
}

void Q9CCB::setSpriteScale(const std::string& name, float x, float y) {
    if (Sprite* const found = sprite(name))
        found->setScale(x, y);
}

void Q9CCB::setButtonEnable(const std::string& name, bool enabled) {
    if (ControlButton* const found = button(name))
        found->setEnabled(enabled);
}
