// The kinds of nodes that a designer file may hold, and the attributes of each.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/node.h"

namespace engine::designer {

// The attributes of one element, as texts.
class Attributes {
public:
    std::map<std::string, std::string, std::less<>> values;
    mutable std::string problem;  // what is wrong with a value; empty: nothing

    std::string text(std::string_view name) const;
    bool has(std::string_view name) const { return values.find(name) != values.end(); }
    float number(std::string_view name, float otherwise = 0) const;
    bool isTrue(std::string_view name) const { return text(name) == "true"; }
    Point point(std::string_view name) const;
    Size size(std::string_view name) const;
    Rect rect(std::string_view name) const;  // x y width height
    Color color(std::string_view name) const;
    // The value's index among `words`. For any other value, returns 0 and sets `problem`.
    int choice(std::string_view name, const std::vector<std::string_view>& words) const;
};

// Applies one attribute to a node. Made when the file is parsed, called each time the node is built.
using Setter = std::function<void(Node&)>;
// Makes the setter for the attribute `name`. `all`: the element's attributes, since "picture" needs "caps".
using Compile = std::function<Setter(const Attributes& all, const std::string& name)>;

struct Kind {
    std::function<Ref<Node>()> make;
    const Kind* base = nullptr;
    std::map<std::string, Compile, std::less<>> attributes;
    const Compile* find(std::string_view name) const;
};

const Kind* findKind(std::string_view name);

}  // namespace engine::designer
