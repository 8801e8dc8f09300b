// What the formation is opened for. The screen that opens it sets the whole struct.
#pragma once

#include <functional>

#include "Classes/core/SceneId.h"
#include "Classes/core/state/State.h"

struct FormationState {
    SCENE_ID previous_scene = SCENE_PVE_BATTLE;  // the kind of battle that follows, and the way back
    int embattle_mode = 0;                       // 0: a battle follows, 1: the order is only saved
    bool auto_start_battle = false;
    int m_type = 0;                        // of a friendly battle: 0 with a friend, 1 with anybody else
    std::function<void()> finish_handler;  // when the server has sent the battle
};
inline FormationState& formationState() {
    return state<FormationState>();
}
