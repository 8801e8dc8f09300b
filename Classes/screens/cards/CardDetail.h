// The ways from a card to its details and to its training.
#pragma once

#include "Classes/core/GameSceneManager.h"
#include "Classes/core/state/DetailState.h"
#include "share/include/CardRecords.h"

// This very card of the player's.
inline void openMyCard(const CardData& card, SCENE_ID returnScene) {
    cardDetailState() = {.configId = card.configId,
                         .cardId = card.id,
                         .returnScene = returnScene,
                         .exchangeMode = true,
                         .enterMode = ENTER_MODE_MY_CARD};
    JumpScene(SCENE_CARD_INFO);
}
// When its head in a list is tapped.
void openMyCard(std::uint32_t cardId, SCENE_ID returnScene);

// A card below a certain level is told to fight a little more first.
void trainCard(std::uint32_t cardId);
