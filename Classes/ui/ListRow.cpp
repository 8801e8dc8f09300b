// A row of a list, made of a layout.
#include "Classes/ui/ListRow.h"

#include "Classes/core/NodeHelpers.h"

// Builds the row from its layout and connects the buttons to callbacks that receive the row's id.
// Parts are looked up by name at each change.
bool ListRow::init() {
    return loadDesignerFile(*this, m_layoutKey) != nullptr;
}

void ListRow::bind(Bindings& file) {
    bindParts(file);
    for (const auto& [handler, work] : m_buttons)
        file.button(handler, [this, &work = work] {
            // `m_id` is read at the tap, so the callback gets the entry shown then.
            if (work)
                work(m_id);
        });
}

void ListRow::setText(const std::string& name, const std::string& text) {
    write(part<Label>(name), text);
}

void ListRow::setText(const std::string& name, const std::string& text, Color color) {
    setText(name, text);
    if (Node* label = part(name))
        label->setColor(color);
}

void ListRow::setShown(const std::string& name, bool isShown) {
    if (Node* node = part(name))
        node->setVisible(isShown);
}
