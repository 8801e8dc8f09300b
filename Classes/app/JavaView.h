// What the Java side can read about the player, and which functions of the screens it can call.
#pragma once

#include <string>

#include "engine/base/registered.h"

struct JavaView {
    int serverId = 0, roleId = 0, vipLevel = 0, roleLevel = 0;
    std::string serverName, roleName;
    bool operator==(const JavaView&) const = default;
};

// Can be called on any thread.
JavaView javaView();
// Called on the main thread, once a frame.
void keepJavaViewCurrent();

struct JavaCalls {
    engine::Registered<void()> showSocialShare{"share layer"};
    engine::Registered<void(bool, const std::string& problem)> shared{"share result"};
    engine::Registered<void(bool)> accountBound{"social account bound"};
    engine::Registered<void(const std::string&, double)> accountToken{"social account token"};
};
JavaCalls& javaCalls();
