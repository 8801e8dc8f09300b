// The device's acceleration in g, for layers on stage. On the desktop the key F9 shakes the device.
#pragma once

#include <functional>

#include "engine/node.h"

namespace engine {

struct Acceleration {
    float x = 0, y = 0, z = 0;
};

// Calls `handler` with each sample while `layer` is on stage.
void listenToAccelerometer(Node* layer, std::function<void(const Acceleration&)> handler);
void feedAccelerometer(const Acceleration& sample);

}  // namespace engine
