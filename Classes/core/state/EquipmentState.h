// Where the equipment screens open, and what they hand to each other. Ids are 0 while nothing is chosen.
#pragma once

#include <cstdint>
#include <set>

#include "Classes/core/SceneId.h"
#include "Classes/core/state/State.h"
#include "engine/geometry.h"
#include "share/include/EquipComposeConfig.h"

struct EquipmentState {
    int selectHeroPlace = 0;
    int currentMiddleMember = 0;  // where the ring of members came to rest
    bool isShowChangeButton = false;
};
inline EquipmentState& equipmentState() {
    return state<EquipmentState>();
}

struct EquipUpgradeState {
    std::uint32_t selectEquipId = 0;
    std::uint32_t rememberIndex = 0;
    engine::Point offset;              // of the strip of heads
    bool rememberSwallowList = false;  // the picker's marks are the materials
};
inline EquipUpgradeState& equipUpgradeState() {
    return state<EquipUpgradeState>();
}

struct EquipSwallowState {
    enum Type { strengthen, compose } type = strengthen;
    S_ComposeEquipUnit composeInfo;  // what the recipe wants
    SCENE_ID returnScene = SCENE_EQUIPMENT;
    std::set<std::uint32_t> selected;
};
inline EquipSwallowState& equipSwallowState() {
    return state<EquipSwallowState>();
}

struct EquipComposeState {
    int entranceEquipmentId = -1;  // the recipe that the next visit opens on
    int selectEquipId = 0;
    int rememberIndex = 0;
    engine::Point offset;
    bool rememberSwallowList = false;
    // Recipes that the player has composed at least once, and whether the server has told them.
    std::set<std::uint32_t> composedOnce;
    bool composedListKnown = false;
};
inline EquipComposeState& equipComposeState() {
    return state<EquipComposeState>();
}
