// Reads pictures on a thread of its own.
#pragma once

#include <functional>
#include <string>

#include "engine/image.h"

namespace engine {

// Hands the picture, colours multiplied, to `arrived` on the main thread: one a frame, in the order of
// asking. Nothing happens when it cannot be read, or is waited for already.
void readOnWorker(const std::string& path, std::function<void(const Image&)> arrived);

}  // namespace engine
