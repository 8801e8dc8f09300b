// What outlives a screen, one plain struct a feature: chosen server, last search, the floor of the tower, ...
// Any room may read and set it.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "Classes/core/SceneId.h"

struct LoginState {
    bool isBindingLogin = false;
    int CurrentServerId = 0;
    std::string serverName;
    bool m_enterBackGround = false;  // the next login connects anew first
};

struct PvpState {
    bool m_didEnterBackground = false;  // the opponent search fetches its countdown again
    std::int64_t m_lastFindTime = 0;
};

struct TowerState {
    int m_Nowfloor = 0;
};

struct TeamState {
    SCENE_ID previous_scene = SCENE_NONE;  // that led to the formation
};

struct EquipmentState {
    std::vector<std::uint32_t> composedEquipment;
};

struct GameStates {
    LoginState login;
    PvpState pvp;
    TowerState tower;
    TeamState team;
    EquipmentState equipment;
};

inline GameStates& gameState() {
    static GameStates states;
    return states;
}
