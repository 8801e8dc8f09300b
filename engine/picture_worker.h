// Reads pictures on a thread of its own.
#pragma once

#include <functional>
#include <string>

#include "engine/image.h"

namespace engine {

// Reads a picture, multiplies its colours with alpha and passes it to `arrived` on the main thread: at most
// one picture a frame, in the order of the calls. Ignores calls for damaged or already queued files.
void readOnWorker(const std::string& path, std::function<void(const Image&)> arrived);

}  // namespace engine
