// Designer files: screens, rows and boxes laid out in XML (engine/README.md tells the format).
//
// A file is parsed once and built as often as it is asked for. Whoever owns the layout lists its members and
// handlers in `bind`; they are in place before `readDesignerFile` returns.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/control_button.h"
#include "engine/menu.h"
#include "engine/node.h"

namespace engine {

class Bindings {
public:
    // The kind follows from the member's type; a node of another kind is logged and leaves the member empty.
    template <class T>
    void member(std::string_view name, Ref<T>& place) {
        addMember(name, [&place](Node* node) {
            place = dynamic_cast<T*>(node);
            return place != nullptr;
        });
    }
    // For names that are made of data: answers whether it took the node.
    void members(std::function<bool(std::string_view name, Node& node)> take) { m_takeAny = std::move(take); }

    // What a button or menu item does that names this handler; "" is every button.
    void button(std::string_view handler, std::function<void()> call) {
        button(handler, [call = std::move(call)](ControlButton&, int) { call(); });
    }
    void button(std::string_view handler, ControlButton::Handler call) {
        m_buttons.push_back({std::string(handler), std::move(call)});
    }
    // Once everything is built and bound.
    void loaded(std::function<void(Node& root)> call) { m_loaded = std::move(call); }

private:
    friend struct DesignerBuilder;
    template <class T>
    struct Named {
        std::string name;
        T call;
        bool found = false;
    };
    void addMember(std::string_view name, std::function<bool(Node*)> place) {
        m_members.push_back({std::string(name), std::move(place)});
    }
    std::vector<Named<std::function<bool(Node*)>>> m_members;
    std::vector<Named<ControlButton::Handler>> m_buttons;
    std::function<bool(std::string_view, Node&)> m_takeAny;
    std::function<void(Node&)> m_loaded;
};

struct DesignerOwner {
    virtual ~DesignerOwner() = default;
    virtual void bind(Bindings& file) = 0;
};

// The root of the layout, without a parent; null, with one log line, when the file is missing or no layout.
Ref<Node> readDesignerFile(std::string_view file, DesignerOwner* owner = nullptr);

// Hears what layouts are built of: for checks of the screens.
struct DesignerWatcher {
    virtual ~DesignerWatcher() = default;
    // `name`: the member's, else its handler's.
    virtual void built(std::string_view file, std::string_view name, Node& node) = 0;
    // What looks like a fault there and is meant so, in the element's own words: allows="overlap".
    virtual void allowed(Node& node, const std::string& faults) = 0;
    // The owner asks for a member that the layout does not have.
    virtual void lacked(std::string_view file, std::string_view member, Node& root) = 0;
};
void watchDesignerFiles(DesignerWatcher* watcher);  // null: nobody does
DesignerWatcher* designerWatcher();

// Forgets parsed files, so that newly found ones count.
void forgetDesignerFiles();

}  // namespace engine
