// What the formation page is opened for. The caller sets the whole struct.
#pragma once

#include <functional>

#include "Classes/core/SceneId.h"
#include "Classes/core/state/DuelType.h"
#include "Classes/core/state/State.h"

enum EmbattleMode { EMBATTLE_FIGHT, EMBATTLE_SAVE };  // a battle follows, or the formation is only saved

struct FormationState {
    SCENE_ID previous_scene = SCENE_PVE_BATTLE;  // a battle's origin (`BattleKinds.h`), or the previous page
    int embattle_mode = EMBATTLE_FIGHT;
    bool auto_start_battle = false;
    int m_type = DUEL_FRIEND;              // a `DuelType`, for friendly battles
    std::function<void()> finish_handler;  // plays the battle, unless its kind has a `fight` for this
};
inline FormationState& formationState() {
    return place<FormationState>();
}
