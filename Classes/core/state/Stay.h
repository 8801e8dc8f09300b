// What the player chooses during one visit of a page. "Back" to the page restores the choice; any other
// change of screen resets it:
//     std::size_t& m_selected = stay<std::size_t, FirendDemandMenu>();
#pragma once

#include "Classes/core/state/State.h"

namespace detail {
bool forgetWithStay(void (*forget)());
}

template <class T, class Tag = void>
T& stay() {
    static const bool isForgotten = detail::forgetWithStay([] { state<T, Tag>() = T(); });
    static_cast<void>(isForgotten);
    return place<T, Tag>();
}
// Resets all choices made with `stay`. Called at every change of screen, before "back" restores the places.
void beginStay();
