// Notifications by name.
#include "engine/notifications.h"

#include <algorithm>
#include <string>
#include <vector>

namespace engine {
namespace {

struct Listener {
    int number;
    std::string name;
    Weak<Object> owner;
    NotificationHandler handler;
};

std::vector<Listener>& listeners() {
    static auto* list = new std::vector<Listener>;
    return *list;
}

}  // namespace

void listenTo(std::string_view name, Object* owner, NotificationHandler handler) {
    static int number = 0;
    stopListening(name, owner);
    listeners().push_back({++number, std::string(name), owner, std::move(handler)});
}

void stopListening(std::string_view name, Object* owner) {
    std::erase_if(listeners(), [&](const Listener& listener) {
        return !listener.owner || (listener.owner.get() == owner && listener.name == name);
    });
}

void post(std::string_view name, Object* object) {
    const std::vector<Listener> asked = listeners();  // a copy, since handlers may change the list
    for (const Listener& listener : asked)
        if (listener.name == name && listener.owner &&
            std::ranges::find(listeners(), listener.number, &Listener::number) != listeners().end())
            listener.handler(object);
}

}  // namespace engine
