// The device's acceleration.
#include "engine/accelerometer.h"

#include <vector>

namespace engine {
namespace {

struct Listener {
    Weak<Node> layer;
    std::function<void(const Acceleration&)> handler;
    bool entered = false;
};
std::vector<Listener>& listeners() {
    static auto* list = new std::vector<Listener>;
    return *list;
}

}  // namespace

void listenToAccelerometer(Node* layer, std::function<void(const Acceleration&)> handler) {
    stopAccelerometer(layer);
    listeners().push_back({layer, std::move(handler), layer->isOnStage()});
}

void stopAccelerometer(Node* layer) {
    std::erase_if(listeners(),
                  [layer](const Listener& listener) { return !listener.layer || listener.layer == layer; });
}

void feedAccelerometer(const Acceleration& sample) {
    std::erase_if(listeners(), [](Listener& listener) {
        const bool on = listener.layer && listener.layer->isOnStage();
        const bool left = listener.entered && !on;
        listener.entered = on;
        return !listener.layer || left;
    });
    const std::vector<Listener> asked = listeners();
    for (const Listener& listener : asked)
        if (listener.layer && listener.layer->isOnStage())
            listener.handler(sample);
}

}  // namespace engine
