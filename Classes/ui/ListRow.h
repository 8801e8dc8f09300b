// A row of a list by its layout: its parts by name, and what its buttons do with the thing that it shows.
// Rows of cards (`CardRow`) and of equipment (`EquipRow`) tell the usual things by themselves; a list adds
// its own.
#pragma once

#include <functional>
#include <map>

#include "Classes/core/names.h"
#include "engine/designer.h"
#include "engine/label.h"

class ListRow : public Layer, public DesignerOwner {
public:
    // By the name of the handler. Where the whole row is a button, it only lights up: the tap belongs to the
    // list.
    using Buttons = std::vector<std::pair<std::string, std::function<void(std::uint32_t id)>>>;
    explicit ListRow(std::string layoutKey, Buttons buttons = {})
        : m_layoutKey(std::move(layoutKey)), m_buttons(std::move(buttons)) {}
    bool init() override;
    void bind(Bindings& file) override;

    // Parts that the layout lacks are passed over.
    void setText(const std::string& part, const std::string& text);
    void setText(const std::string& part, const std::string& text, Color color);
    void setShown(const std::string& part, bool isShown);
    template <class T = Node>
    T* part(const std::string& name) const {
        return partOf<T>({name.c_str()});
    }

protected:
    template <class T = Node>
    T* partOf(std::initializer_list<const char*> names) const {
        return dynamic_cast<T*>(find(names));
    }
    std::uint32_t m_id = 0;  // of what it shows

private:
    Node* find(std::initializer_list<const char*> names) const;

    const std::string m_layoutKey;
    const Buttons m_buttons;
    std::map<std::string, Ref<Node>, std::less<>> m_parts;
};
