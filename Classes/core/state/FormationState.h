// What the formation page is opened for. The caller sets the whole struct.
#pragma once

#include <functional>

#include "Classes/core/SceneId.h"
#include "Classes/core/state/DuelType.h"
#include "Classes/core/state/State.h"

enum EmbattleMode { EMBATTLE_FIGHT, EMBATTLE_SAVE };  // a battle follows, or the order is only saved

struct FormationState {
    SCENE_ID previous_scene = SCENE_PVE_BATTLE;  // `BattleKind::from` of the battle, or the opening page
    int embattle_mode = EMBATTLE_FIGHT;
    bool auto_start_battle = false;
    int m_type = DUEL_FRIEND;              // the opponent of a friendly battle
    std::function<void()> finish_handler;  // called on the record's arrival if `BattleKind::fight` is null
};
inline FormationState& formationState() {
    return place<FormationState>();
}
