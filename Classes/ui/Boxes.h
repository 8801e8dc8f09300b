// Message boxes that many screens show, and the scene that holds a screen.
#pragma once

#include "Classes/core/GameSceneManager.h"
#include "Classes/core/PlatformServices.h"
#include "share/include/LocaleConfig.h"

// The scene that holds the screen: a box added to it covers the frame around the screen too.
inline Node& sceneOf(Node& screen) {
    Node* top = &screen;
    while (top->parent())
        top = top->parent();
    return *top;
}

// Shows a text, with a button that closes it.
inline void showNotice(const std::string& text) {
    ShowAlertView(text, {{LocalizedText("alertview_confirm"), nullptr}});
}

// Says that the player has too few gems, and offers the way to buy some.
inline void offerGems(const char* words = "lottery_token_is_not_enough") {
    ShowAlertView(LocalizedText(words), {{LocalizedText("goToBuy"), [] { JumpScene(SCENE_RECHARGE); }},
                                         {LocalizedText("alertview_cancel"), nullptr}});
}
