// Finds a layout's nodes by their names, for layouts of which the owner doesn't know all nodes.
//     class LessonPage : public Layer, public DesignerOwner, public NamedParts { ...
//     void LessonPage::bind(Bindings& file) { bindParts(file); }
//     if (auto* const finger = part<Sprite>("finger")) ...
#pragma once

#include <map>
#include <string>
#include <string_view>

#include "Classes/core/names.h"
#include "engine/designer.h"

class NamedParts {
public:
    // Null if the layout has no node of that name and type.
    template <class T = Node>
    T* part(std::string_view name) const {
        const auto found = m_parts.find(name);
        return found == m_parts.end() ? nullptr : dynamic_cast<T*>(found->second.get());
    }

protected:
    void bindParts(Bindings& file) {
        file.members([this](std::string_view name, Node& node) {
            m_parts[std::string(name)] = &node;
            return true;
        });
    }
    std::map<std::string, Ref<Node>, std::less<>> m_parts;
};
