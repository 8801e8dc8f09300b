// Notifications by name, sent at once to all objects that listen.
#pragma once

#include <functional>
#include <string_view>

#include "engine/object.h"

namespace engine {

// Calls `handler` on each `post` of `name` while `owner` exists.
void listenTo(std::string_view name, Object* owner, std::function<void()> handler);
// Calls all handlers before it returns.
void post(std::string_view name);

}  // namespace engine
