// A copy of the player's data that the Java side can read on any thread, and the functions that it can call.
#include "Classes/app/JavaView.h"

#include <mutex>

#include "Classes/core/PlayerState.h"
#include "Classes/core/state/LoginState.h"
#include "share/include/VIPConfig.h"

namespace {

std::mutex lock;
JavaView view;

}  // namespace

JavaView javaView() {
    std::lock_guard guard(lock);
    return view;
}

void keepJavaViewCurrent() {
    const MyPlayerInfo& player = g_my_player_info;
    const LoginState& login = loginState();
    std::lock_guard guard(lock);
    view.serverId = login.CurrentServerId;
    view.roleId = player.playerId;
    view.roleLevel = player.level;
    view.vipLevel = VIPConfig::GetInstance()->GetLevel(player.vipExp);
    if (view.serverName != login.serverName)
        view.serverName = login.serverName;
    if (view.roleName != player.name)
        view.roleName = player.name;
}

JavaCalls& javaCalls() {
    static auto* calls = new JavaCalls;
    return *calls;
}
