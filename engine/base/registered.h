// A callback that low-level code calls and high-level code sets. Until it is set, a call only logs one line.
#pragma once

#include <functional>
#include <utility>

#include "engine/base/log.h"

namespace engine {

template <class Signature>
class Registered;

template <class R, class... A>
class Registered<R(A...)> {
public:
    explicit Registered(const char* name) : m_name(name) {}
    Registered& operator=(std::function<R(A...)> function) {
        m_function = std::move(function);
        return *this;
    }
    explicit operator bool() const { return static_cast<bool>(m_function); }
    R operator()(A... arguments) const {
        if (m_function)
            return m_function(std::forward<A>(arguments)...);
        logInfo("%s: called, but no function is set", m_name);
        return R();
    }

private:
    const char* m_name;
    std::function<R(A...)> m_function;
};

}  // namespace engine
