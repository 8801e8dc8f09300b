// What outlives a screen: one plain struct a feature, in a header of its own, which any room may read and
// set. A feature needs nothing but its struct and one function:
//     struct TowerState { int m_Nowfloor = 0; };
//     inline TowerState& towerState() { return state<TowerState>(); }
// A single value goes the same way. Its tag keeps it apart from others of its type:
//     inline int& g_monthBuyLastDay = state<int, struct MonthBuyLastDay>();
#pragma once

#include <type_traits>

namespace detail {
using Reset = void (*)();
void rememberReset(Reset whole, Reset account);
}  // namespace detail

// The only one of its kind, with first values that every reset gives back.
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

// For whoever keeps what belongs to an account in a way of his own.
inline void forgetWithAccount(void (*forget)()) {
    detail::rememberReset(forget, forget);
}
// For another account. A struct with a `forgetAccount` of its own keeps what is meant to outlive one.
void forgetAccountStates();
// As at the start of the program.
void resetStates();
