// What a designer file says, read and ready to be built as often as it is asked for.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/action.h"
#include "engine/designer_kinds.h"

namespace engine::designer {

// A key frame track of one property, as the actions that play it.
using Track = std::function<Ref<Action>()>;

// One element.
struct Plan {
    const Kind* kind = nullptr;
    std::string name, handler, particles;
    int tag = -1, z = 0;
    std::vector<Setter> setters;
    std::vector<Track> tracks;
    std::vector<Plan> children;
};

// Null, with one log line, when the file is missing or no layout.
std::shared_ptr<const Plan> readPlan(const std::string& path);
void forgetStyles();

}  // namespace engine::designer
