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
    // Sets `place` to the node called `name`. If the layout has no such node, or the node is no `T`, a null
    // `place` becomes an empty `T` that is shown nowhere: after the reading, members are never null.
    template <class T>
    void member(std::string_view name, Ref<T>& place) {
        member(std::initializer_list<std::string_view>{name}, place);
    }
    // For layouts that have different names for the same node.
    template <class T>
    void member(std::initializer_list<std::string_view> names, Ref<T>& place) {
        const auto take = [&place](Node* node) {
            using Empty = std::conditional_t<std::is_same_v<T, Label>, TextLabel, T>;
            if (T* const found = dynamic_cast<T*>(node))
                place = found;
            else if (!place)
                place = create<Empty>();
            return place == node;
        };
        m_members.push_back({{names.begin(), names.end()}, take});
    }
    // For names that the owner can't list: `take` gets every named node that no `member` has asked for.
    void members(std::function<bool(std::string_view name, Node& node)> take) { m_takeAny = std::move(take); }

    // Sets the function for buttons whose attribute `on`, or else `name`, is `handler`; "": for all buttons.
    void button(std::string_view handler, std::function<void()> call) {
        button(handler, [call = std::move(call)](ControlButton&, int) { call(); });
    }
    void button(std::string_view handler, ControlButton::Handler call) {
        m_buttons.emplace_back(handler, std::move(call));
    }
    // Sets what is called once everything is built and bound.
    void loaded(std::function<void(Node& root)> call) { m_loaded = std::move(call); }

private:
    friend struct DesignerBuilder;
    struct Member {
        std::vector<std::string> names;
        std::function<bool(Node*)> place;
        bool isFound = false;
    };
    std::vector<Member> m_members;
    std::vector<std::pair<std::string, ControlButton::Handler>> m_buttons;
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
