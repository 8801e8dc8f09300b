// Designer files: screens, rows and boxes laid out in XML (format: engine/README.md).
//
// A file is parsed once and built as often as it is asked for. The layout's owner lists its members and
// handlers in `bind`; they are set before `readDesignerFile` returns.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/control_button.h"
#include "engine/menu.h"
#include "engine/node.h"

namespace engine {

class Bindings {
public:
    // Sets `place` to the node called `name`. If the layout has no such node, or the node is no `T`, `place`
    // becomes an empty `T` that is shown nowhere: after the reading, members are never null.
    template <class T>
    void member(std::string_view name, Ref<T>& place) {
        addMember(name, [&place](Node* node) {
            const Ref<T> found = dynamic_cast<T*>(node);
            if (found || !place)
                place = found ? found : create<std::conditional_t<std::is_same_v<T, Label>, TextLabel, T>>();
            return found != nullptr;
        });
    }
    // For names that the owner can't list: `take` gets every named node that no `member` has asked for.
    void members(std::function<bool(std::string_view name, Node& node)> take) { m_takeAny = std::move(take); }

    // Sets the function for buttons whose attribute `on`, or else `name`, is `handler`; "": for all buttons.
    void button(std::string_view handler, std::function<void()> call) {
        button(handler, [call = std::move(call)](ControlButton&, int) { call(); });
    }
    void button(std::string_view handler, ControlButton::Handler call) {
        m_buttons.push_back({std::string(handler), std::move(call)});
    }
    // Sets what is called once everything is built and bound.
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

// Builds a layout. Returns its root, which has no parent yet; null if the file can't be read.
Ref<Node> readDesignerFile(std::string_view file, DesignerOwner* owner = nullptr);

// Observes what layouts are built of, for automatic checks of the screens.
struct DesignerWatcher {
    virtual ~DesignerWatcher() = default;
    // `name`: the node's name or, if it has none, its handler's.
    virtual void built(std::string_view file, std::string_view name, Node& node) = 0;
    // Called for the attribute `allows`, which names what looks like a fault of the node, but is intended.
    virtual void allowed(Node& node, const std::string& faults) = 0;
    // Called if the owner binds a member that the layout doesn't have.
    virtual void lacked(std::string_view file, std::string_view member, Node& root) = 0;
};
void watchDesignerFiles(DesignerWatcher* watcher);  // null ends the watching
DesignerWatcher* designerWatcher();

// Clears the cache of parsed files, so that changed files are read.
void forgetDesignerFiles();

}  // namespace engine
