// Functions of the card screens that lower rooms call. Until one is registered, a call only logs a line.
#pragma once

#include "Classes/core/names.h"
#include "engine/base/registered.h"
#include "engine/node.h"

struct CardHooks {
    template <class F>
    using Hook = engine::Registered<F>;
    // Returns a starter hero's green card for his blue one, and any other card unchanged.
    Hook<int(int cardConfigId)> firstFormOf{"first form of a card"};
};

inline CardHooks& cardHooks() {
    static auto* hooks = new CardHooks;
    return *hooks;
}
