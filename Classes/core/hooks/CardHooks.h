// What lower rooms ask of the card screens. Until a function is filled in, a call logs one line.
#pragma once

#include "Classes/core/names.h"
#include "engine/base/registered.h"
#include "engine/node.h"

struct CardHooks {
    template <class F>
    using Hook = engine::Registered<F>;

    Hook<int(int cardConfigId)> firstFormOf{"first form of a card"};  // before it evolved; 0: unknown
};

inline CardHooks& cardHooks() {
    static auto* hooks = new CardHooks;
    return *hooks;
}
