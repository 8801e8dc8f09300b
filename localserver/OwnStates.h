// Holds the features' own states of a player or of the world, each a struct that only its feature has to
// know. They are saved with the player or the world:
//
//     struct Draws {
//         int stamps = 0;
//         static constexpr const char* kName = "draws";  // never change it: saved states are found by it
//         static bool fields(auto& io, auto& record) { return io(record.stamps); }
//     };
//
// Keep the order of the fields, and add new ones at the end.
#pragma once

#include <any>
#include <map>
#include <string>

#include "engine/base/log.h"
#include "localserver/Packing.h"

class OwnStates {
public:
    // Returns the state of this type. Reads it from the saved bytes, or makes a new one, at the first call.
    template <class T>
    T& of() {
        const auto place = m_states.try_emplace(T::kName).first;
        State& state = place->second;
        if (!state.value.has_value()) {
            T value;
            ::unpack(state.bytes, value);
            if constexpr (requires { value.forgetUnknown(); })  // removes ids that have left the tables
                value.forgetUnknown();
            state = {.value = std::move(value),
                     .pack = [](const std::any& one) { return ::pack(*std::any_cast<T>(&one)); }};
        }
        T* const value = std::any_cast<T>(&state.value);
        engine::require(value, "every struct has a name of its own");
        return *value;
    }

    // All states as bytes, by name. Those not used since loading, or unknown to this server, are kept
    // unchanged.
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
        std::any value;  // empty until `of` is called
        std::string (*pack)(const std::any&) = nullptr;
        std::string bytes;
    };
    std::map<std::string, State, std::less<>> m_states;
};
