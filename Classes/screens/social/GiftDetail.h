// A closer look at a gift that friends wish for: a thing, or the hero whose piece it is.
#pragma once

#include "Classes/core/GameSceneManager.h"
#include "Classes/core/Sounds.h"
#include "Classes/core/state/DetailState.h"
#include "share/include/ItemConfig.h"

inline void lookAtGift(int itemId, SCENE_ID returnScene) {
    const S_ItemConfig* const item = CItemConfig::GetInstance()->FindItemConfigByID(itemId);
    if (!item)
        return;
    playClick();
    if (item->isCardPiece()) {
        cardDetailState() = {.configId = static_cast<std::uint32_t>(itemId),
                             .returnScene = returnScene,
                             .exchangeMode = true,
                             .enterMode = ENTER_MODE_CARD_TYPE};
        return JumpScene(SCENE_CARD_INFO);
    }
    itemDetailState() = {.itemId = itemId, .returnScene = returnScene};
    JumpScene(SCENE_ITEM_DETAIL);
}
