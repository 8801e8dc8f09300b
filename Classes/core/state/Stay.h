// What the player chooses on a page during one visit. Whoever comes back finds it as he left it, whoever
// comes anew begins anew:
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
// Of a page that opens.
void beginStay();
