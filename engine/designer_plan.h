// A designer file after parsing, from which its nodes are built any number of times.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/action.h"
#include "engine/designer_kinds.h"

namespace engine::designer {

// Makes the action that plays the key frames of one property.
using Track = std::function<Ref<Action>()>;

// One element and its children.
struct Plan {
    const Kind* kind = nullptr;
    std::string name, handler, particles;
    int tag = -1, z = 0;
    std::vector<Setter> setters;
    std::vector<Track> tracks;
    std::vector<Plan> children;
};

// Null, with one log line, if the file is missing or damaged.
std::shared_ptr<const Plan> readPlan(const std::string& path);
void forgetStyles();

}  // namespace engine::designer
