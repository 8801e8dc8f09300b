// The boxes that many screens show.
#pragma once

#include "Classes/core/GameSceneManager.h"
#include "Classes/core/PlatformServices.h"
#include "share/include/LocaleConfig.h"

// Where a box covers the frame around the screen too.
inline Node& sceneOf(Node& screen) {
    Node* top = &screen;
    while (top->parent())
        top = top->parent();
    return *top;
}

// A text, and a button that closes it.
inline void showNotice(const std::string& text) {
    ShowAlertView(text, {{LocalizedText("alertview_confirm"), nullptr}});
}

// The player has too few gems. He may get some.
inline void offerGems(const char* words = "lottery_token_is_not_enough") {
    ShowAlertView(LocalizedText(words), {{LocalizedText("goToBuy"), [] { JumpScene(SCENE_RECHARGE); }},
                                         {LocalizedText("alertview_cancel"), nullptr}});
}
