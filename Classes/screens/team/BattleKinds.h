// Every kind of battle that is started from the formation, by the screen it was opened from.
#pragma once

#include "Classes/battle/Battle.h"
#include "Classes/core/SceneId.h"

struct BattleKind {
    SCENE_ID from;
    // Asks the server for it. Empty: the camp war has a way of its own, and the world boss can't be fought
    // yet.
    Ref<WaitProgress> (*begin)(Node& screen, Outcome unseen) = nullptr;
    SCENE_ID back = SCENE_NONE;            // SCENE_NONE: the last screen
    void (*unseen)() = nullptr;            // leads on when it was fought, but its answer was lost
    bool hasHelper = false;                // the page has room for him
    const char* shieldQuestion = nullptr;  // whoever attacks can be attacked again
    void (*fight)() = nullptr;             // in place of what the opener has set
};

// One that leads nowhere, when nobody starts a battle from there.
const BattleKind& battleKind(SCENE_ID from);
