// The ways to a card's details.
#pragma once

#include "Classes/core/GameSceneManager.h"
#include "Classes/core/state/DetailState.h"

// This very card of the player's.
inline void openMyCard(const CardData& card, SCENE_ID returnScene) {
    cardDetailState() = {.configId = card.configId,
                         .cardId = card.id,
                         .returnScene = returnScene,
                         .exchangeMode = true,
                         .enterMode = ENTER_MODE_MY_CARD};
    JumpScene(SCENE_CARD_INFO);
}
