// The chosen server, and how far the login has come.
#pragma once

#include <string>

#include "Classes/core/Colours.h"
#include "Classes/core/state/State.h"

struct LoginState {
    int CurrentServerId = 0;
    // The chosen server's address, and its name and status as the title screen shows them.
    std::string address;
    unsigned port = 0;
    std::string serverName;
    std::string statusName;
    engine::Color statusColor = colours::good;
    bool m_enterBackGround = false;  // the game went to the background after the last connect
    bool gotServerList = false;      // a valid list of servers was received
    bool noticeShown = false;        // the title screen has shown the notice board in this run
    bool activitiesShown = false;    // the board of activities was shown or, at low levels, skipped
    int selectRoleId = 0;            // config id of a new player's first hero, in green quality

    // A logout keeps the chosen server, and what has been shown in this run.
    void forgetAccount() { selectRoleId = 0; }
};
inline LoginState& loginState() {
    return state<LoginState>();
}
