// The way to the details of a piece of equipment.
#pragma once

#include "Classes/core/GameSceneManager.h"
#include "Classes/core/state/DetailState.h"

inline void openMyEquip(std::uint32_t equipId, SCENE_ID returnScene) {
    equipDetailState() = {.equipId = equipId, .returnScene = returnScene};
    JumpScene(SCENE_EQUIP_DETAIL);
}
// A kind of equipment, on level 1.
inline void openEquipKind(int configId, SCENE_ID returnScene) {
    equipDetailState() = {.configId = configId, .returnScene = returnScene};
    JumpScene(SCENE_EQUIP_DETAIL);
}
