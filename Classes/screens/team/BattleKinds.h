// The kinds of battle that start from the formation page, by the screen from which the page was opened.
#pragma once

#include "Classes/battle/Battle.h"
#include "Classes/core/SceneId.h"

struct BattleKind {
    SCENE_ID from;
    // Sends the request for the battle. Null if `CampWarAttack` sends it, or if no battle starts: the world
    // boss can't be fought.
    Ref<WaitProgress> (*begin)(Node& screen, Outcome ifAnswerLost) = nullptr;
    SCENE_ID back = SCENE_NONE;            // where "back" leads; SCENE_NONE: to the previous page
    void (*ifAnswerLost)() = nullptr;      // called if the battle was fought but its answer was lost
    bool hasHelper = false;                // the page has a place for a helper; only stages fill it
    const char* shieldQuestion = nullptr;  // asked while the player has a shield, which an attack ends
    void (*fight)() = nullptr;             // plays the record; null: `FormationState::finish_handler` does
};

// Returns a kind without `begin` if no battle starts from that screen.
const BattleKind& battleKind(SCENE_ID from);
