// Includes and helpers for nearly every screen: layouts, buttons and texts, changes of screen, requests and
// replies.
#pragma once

#include "Classes/core/GameSceneManager.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/PlatformServices.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/Replies.h"
#include "Classes/core/Sounds.h"
#include "Classes/ui/Request.h"
#include "engine/base/text_format.h"
#include "engine/control_button.h"
#include "engine/designer.h"
#include "engine/label.h"
#include "engine/sprite.h"
#include "share/include/LocaleConfig.h"

// The callback of a button that opens another screen, after `prepare`.
inline std::function<void()> leadTo(SCENE_ID screen, std::function<void()> prepare = {}) {
    return [screen, prepare = std::move(prepare)] {
        if (prepare)
            prepare();
        JumpScene(screen);
    };
}
// The callback of a button that leads back: to the page before, or to the page `named`.
inline std::function<void()> leadBack() {
    return [] { GameSceneManager::SharedGameSceneManager()->goBack(); };
}
inline std::function<void()> leadBack(SCENE_ID named) {
    return [named] { GameSceneManager::SharedGameSceneManager()->goBack(named); };
}
