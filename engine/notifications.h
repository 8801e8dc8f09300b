// Messages by name to whoever listens at this moment.
#pragma once

#include <functional>
#include <string_view>

#include "engine/object.h"

namespace engine {

using NotificationHandler = std::function<void(Object* object)>;

// `owner` hears posts of `name` until it stops listening or is gone. The same owner and name again replaces.
void listenTo(std::string_view name, Object* owner, NotificationHandler handler);
void stopListening(std::string_view name, Object* owner);
// The handlers run before this returns.
void post(std::string_view name, Object* object = nullptr);

}  // namespace engine
