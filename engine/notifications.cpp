// Notifications by name.
#include "engine/notifications.h"

#include <string>
#include <vector>

namespace engine {
namespace {

// Keeps one list for the whole process: `listenTo` appends to it, and `post` runs the handlers
// with a matching name in the order they were added.
struct Listener {
    std::string name;
    Weak<Object> owner;
    std::function<void()> handler;
};

std::vector<Listener>& listeners() {
    static auto* list = new std::vector<Listener>;
    return *list;
}

}  // namespace

void listenTo(std::string_view name, Object* owner, std::function<void()> handler) {
    std::erase_if(listeners(), [](const Listener& listener) { return !listener.owner; });
    listeners().push_back({std::string(name), owner, std::move(handler)});
}

void post(std::string_view name) {
    const std::vector<Listener> asked = listeners();  // a copy, since handlers may change the list
    // A listener that a handler adds during this loop first hears the next `post`.
    for (const Listener& listener : asked)
        if (listener.name == name && listener.owner)
            listener.handler();
}

}  // namespace engine
