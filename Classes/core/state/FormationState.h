// What the formation is opened for. The screen that opens it sets the whole struct.
#pragma once

#include <functional>

#include "Classes/core/SceneId.h"
#include "Classes/core/state/DuelType.h"
#include "Classes/core/state/State.h"

enum EmbattleMode { EMBATTLE_FIGHT, EMBATTLE_SAVE };  // a battle follows, or the order is only saved

struct FormationState {
    SCENE_ID previous_scene = SCENE_PVE_BATTLE;  // the kind of battle that follows, and the way back
    int embattle_mode = EMBATTLE_FIGHT;
    bool auto_start_battle = false;
    int m_type = DUEL_FRIEND;              // of a friendly battle
    std::function<void()> finish_handler;  // when the server has sent the battle
};
inline FormationState& formationState() {
    return place<FormationState>();
}
