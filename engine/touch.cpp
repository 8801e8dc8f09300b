// Turns the window's raw events into touches and hands them to those who may have them.
#include "engine/touch.h"

namespace engine {

void TouchDispatcher::add(Node* handler) {
    remove(handler);
    m_handlers.push_back(handler);
}

void TouchDispatcher::remove(Node* handler) {
    std::erase(m_handlers, handler);
}

void TouchDispatcher::forgetAll() {
    m_fingers.clear();
}

void TouchDispatcher::deliverMoves(double) {}

}  // namespace engine
