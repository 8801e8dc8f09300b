// Reads the resolution from the head of a picture's file.
#pragma once

#include <string_view>

namespace engine {

// More than 1 for pictures of the art build that have more pixels than the layouts have points.
float pixelsPerPointOf(std::string_view name);

}  // namespace engine
