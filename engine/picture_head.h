// Reads the resolution from the head of a picture's file.
#pragma once

#include <string_view>

namespace engine {

// Pixels per point of the layouts: 2 for the fine pictures of the art build, else 1.
float pixelsPerPointOf(std::string_view name);

}  // namespace engine
