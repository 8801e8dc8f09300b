// Notifications by name, sent at once to all objects that listen.
#pragma once

#include <functional>
#include <string_view>

#include "engine/object.h"

namespace engine {

using NotificationHandler = std::function<void(Object* object)>;

// Calls `handler` on each `post` of `name` while `owner` exists. Replaces the owner's handler of that name.
void listenTo(std::string_view name, Object* owner, NotificationHandler handler);
void stopListening(std::string_view name, Object* owner);
// Calls all handlers before it returns.
void post(std::string_view name, Object* object = nullptr);

}  // namespace engine
