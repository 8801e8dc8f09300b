// A row of a list, made of a layout: gives access to the layout's parts by name, and connects its buttons.
// Rows of cards (`CardRow`) and of equipment (`EquipRow`) fill in the usual parts by themselves; the page
// fills in the others.
#pragma once

#include <functional>

#include "Classes/ui/NamedParts.h"
#include "engine/label.h"

class ListRow : public Layer, public DesignerOwner, public NamedParts {
public:
    // Callbacks by the handler's name in the layout. A tap on a button whose callback is empty counts as a
    // tap on the row. If that button has a lower touch number than the list, the tap does nothing.
    using Buttons = std::vector<std::pair<std::string, std::function<void(std::uint32_t id)>>>;
    explicit ListRow(std::string layoutKey, Buttons buttons = {})
        : m_layoutKey(std::move(layoutKey)), m_buttons(std::move(buttons)) {}
    bool init() override;
    void bind(Bindings& file) override;

    // Setting a part that the layout lacks does nothing.
    void setText(const std::string& part, const std::string& text);
    void setText(const std::string& part, const std::string& text, Color color);
    void setShown(const std::string& part, bool isShown);

protected:
    // The first of these nodes that the layout has.
    template <class T = Node>
    T* partOf(std::initializer_list<const char*> names) const {
        for (const char* const name : names)
            if (T* const found = part<T>(name))
                return found;
        return nullptr;
    }
    std::uint32_t m_id = 0;  // id of the thing shown

private:
    const std::string m_layoutKey;
    const Buttons m_buttons;
};
