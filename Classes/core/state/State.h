// What outlives a screen: one plain struct a feature, in a header of its own, which any room may read and
// set. A feature needs nothing but its struct and one function:
//     struct TowerState { std::vector<TowerLeaderCard> m_floorMonster; };
//     inline TowerState& towerState() { return state<TowerState>(); }
// A single value goes the same way. Its tag keeps it apart from others of its type:
//     inline int& g_monthBuyLastDay = state<int, struct MonthBuyLastDay>();
// What a page shows and what was ticked there is a `place` instead: it belongs to the way, and whoever comes
// back finds it as he left it.
#pragma once

#include <functional>
#include <type_traits>

namespace detail {
using Reset = void (*)();
void rememberReset(Reset whole, Reset account);
}  // namespace detail

// For whoever keeps what a page shows in a way of his own: `keep` answers what gives it back as it is now.
bool keepWithPlaces(std::function<void()> (*keep)());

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

template <class T, class Tag = void>
T& place() {
    static const bool isKept =
        keepWithPlaces([] { return std::function([value = state<T, Tag>()] { state<T, Tag>() = value; }); });
    static_cast<void>(isKept);
    return state<T, Tag>();
}
// Gives all places back as they are now.
std::function<void()> keepPlaces();

// For whoever keeps what belongs to an account in a way of his own.
inline void forgetWithAccount(void (*forget)()) {
    detail::rememberReset(forget, forget);
}
// For another account. A struct with a `forgetAccount` of its own keeps what is meant to outlive one.
void forgetAccountStates();
// As at the start of the program.
void resetStates();
