// Room for what only one feature remembers of a player, or of the world: a struct of the feature's own, which
// nobody else has to know. It lives as long as its player does.
#pragma once

#include <any>
#include <map>

class OwnStates {
public:
    // The struct of this kind; a new one at the first call.
    template <class T>
    T& of() {
        std::any& place = m_states[&kKey<T>];
        if (!place.has_value())
            place.emplace<T>();
        return *std::any_cast<T>(&place);
    }

private:
    template <class T>
    static inline char kKey = 0;  // its address tells structs apart, even those with the same name

    std::map<const void*, std::any> m_states;
};
