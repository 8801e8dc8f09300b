// Data that outlives a screen: one plain struct for each feature, in a header of its own, which all code may
// read and set. To add one, write a struct and a function:
//     struct TowerState { std::vector<TowerLeaderCard> m_floorMonster; };
//     inline TowerState& towerState() { return state<TowerState>(); }
// A single value works the same way. A tag distinguishes it from other values of the same type:
//     inline int& g_monthBuyLastDay = state<int, struct MonthBuyLastDay>();
// What a page shows, and which rows are ticked, is a `place` instead: it is saved when the player leaves the
// page, and restored when "back" leads to the page again.
#pragma once

#include <functional>
#include <type_traits>

namespace detail {
using Reset = void (*)();
void rememberReset(Reset whole, Reset account);
}  // namespace detail

// Registers data that isn't a `place` but must be restored like one: `keep` returns a function that restores
// the present values.
bool keepWithPlaces(std::function<void()> (*keep)());

// Returns the only instance for this type and tag. `resetStates` gives the instance its initial value again.
template <class T, class Tag = void>
T& state() {
    static T* const kept = [] {
        static T value;
        detail::rememberReset([] { state<T, Tag>() = T(); },
                              [] {
                                  if constexpr (requires(T & one) { one.forgetAccount(); })
                                      state<T, Tag>().forgetAccount();
                                  else
                                      state<T, Tag>() = T();
                              });
        return &value;
    }();
    return *kept;
}

template <class T, class Tag = void>
T& place() {
    static const bool isKept =
        keepWithPlaces([] { return std::function([value = state<T, Tag>()] { state<T, Tag>() = value; }); });
    static_cast<void>(isKept);
    return state<T, Tag>();
}
// Saves all places; the returned function restores them.
std::function<void()> keepPlaces();

// Registers data that isn't a `state` but belongs to an account: `forget` is called at every reset.
inline void forgetWithAccount(void (*forget)()) {
    detail::rememberReset(forget, forget);
}
// Resets the states for another account. A struct with a `forgetAccount` of its own decides what it keeps.
void forgetAccountStates();
// For tests: resets all states to their values at the start of the program.
void resetStates();
