// The device's acceleration.
#include "engine/accelerometer.h"

#include <vector>

namespace engine {
namespace {

// Passes each sample to the handlers whose layers are on stage. `listenToAccelerometer` adds to
// one shared list and `feedAccelerometer` walks through a copy of it. Entries of destroyed layers
// stay until the next listener is added.
struct Listener {
    Weak<Node> layer;
    std::function<void(const Acceleration&)> handler;
};
std::vector<Listener>& listeners() {
    // Never freed, so the list still exists while other static objects are destroyed.
    static auto* list = new std::vector<Listener>;
    return *list;
}

}  // namespace

void listenToAccelerometer(Node* layer, std::function<void(const Acceleration&)> handler) {
    std::erase_if(listeners(), [](const Listener& listener) { return !listener.layer; });
    listeners().push_back({layer, std::move(handler)});
}

void feedAccelerometer(const Acceleration& sample) {
    const std::vector<Listener> asked = listeners();  // a copy, since handlers may change the list
    // Tested just before each call, since an earlier handler may have removed or destroyed this
    // layer.
    for (const Listener& listener : asked)
        if (listener.layer && listener.layer->isOnStage())
            listener.handler(sample);
}

}  // namespace engine
