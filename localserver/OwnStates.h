// Room for what only one feature remembers of a player, or of the world: a struct of the feature's own, which
// nobody else has to know. It lives as long as its player does, whether the server ends meanwhile or not:
//
//     struct Draws {
//         int stamps = 0;
//         static constexpr const char* kName = "draws";  // stays, so that the server finds it again
//         static bool fields(auto& io, auto& record) { return io(record.stamps); }
//     };
//
// Its fields stay in their order, and new ones come last.
#pragma once

#include <any>
#include <map>
#include <string>

#include "engine/base/log.h"
#include "localserver/Packing.h"

class OwnStates {
public:
    // The struct of this kind; a new one at the first call.
    template <class T>
    T& of() {
        const auto place = m_states.try_emplace(T::kName).first;
        State& state = place->second;
        if (!state.value.has_value()) {
            T value;
            ::unpack(state.bytes, value);
            if constexpr (requires { value.forgetUnknown(); })  // to the tables of today
                value.forgetUnknown();
            state = {.value = std::move(value),
                     .pack = [](const std::any& one) { return ::pack(*std::any_cast<T>(&one)); }};
        }
        T* const value = std::any_cast<T>(&state.value);
        engine::require(value, "every struct has a name of its own");
        return *value;
    }

    template <class T>
    bool has() const {
        return m_states.contains(T::kName);
    }

    // By name. What nobody has asked for stays as it was, even if this server doesn't know it.
    std::map<std::string, std::string> packed() const {
        std::map<std::string, std::string> all;
        for (const auto& [name, state] : m_states)
            all[name] = state.pack ? state.pack(state.value) : state.bytes;
        return all;
    }
    void unpack(std::map<std::string, std::string> all) {
        m_states.clear();
        for (auto& [name, bytes] : all)
            m_states[name].bytes = std::move(bytes);
    }

private:
    struct State {
        std::any value;  // empty until somebody asks for it
        std::string (*pack)(const std::any&) = nullptr;
        std::string bytes;
    };
    std::map<std::string, State, std::less<>> m_states;
};
