// What the head of a picture's file tells, besides its size.
#pragma once

#include <string_view>

namespace engine {

// More than 1 for pictures of the art build that are finer than the design.
float pixelsPerPointOf(std::string_view name);

}  // namespace engine
