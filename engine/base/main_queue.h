// The way home for other threads: what they post runs on the main thread at the start of the next frame.
#pragma once

#include <functional>

namespace engine {

void runOnMainThread(std::function<void()> work);

// Runs everything posted before this call, in order; what that work posts waits for the next call.
void runPostedWork();

// From now on posts are dropped; what still waits is dropped too. `open` starts anew (tests).
void closeMainQueue();
void openMainQueue();

}  // namespace engine
