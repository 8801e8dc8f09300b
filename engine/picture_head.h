// Reads the resolution from the head of a picture's file.
#pragma once

#include <string_view>

namespace engine {

// More than 1 for pictures of the art build with more pixels than the layouts have points, else 1.
float pixelsPerPointOf(std::string_view name);

}  // namespace engine
