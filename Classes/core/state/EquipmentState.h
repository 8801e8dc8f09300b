// Where the equipment screens open, and what they hand to each other. Ids are 0 while nothing is chosen.
#pragma once

#include <cstdint>
#include <set>

#include "Classes/core/SceneId.h"
#include "Classes/core/state/State.h"
#include "engine/geometry.h"
#include "share/include/EquipComposeConfig.h"

struct EquipmentState {
    int selectHeroPlace = 0;  // among the members, the leader first
    int selectHeroIndex = 0;  // the same member's place in the team itself
    int selectEquipPos = 0;   // the slot to be filled
};
inline EquipmentState& equipmentState() {
    return state<EquipmentState>();
}

struct EquipBagState {
    unsigned page = 1;
    bool pickForChat = false;             // a tap puts the piece's link into the chat
    SCENE_ID originalScene = SCENE_NONE;  // that the chat lay over
};
inline EquipBagState& equipBagState() {
    return state<EquipBagState>();
}

struct EquipSellState {
    unsigned page = 1;
    SCENE_ID returnScene = SCENE_EQUIP_BAG;
    std::set<std::uint32_t> selected;  // outlives a look at a piece's details
};
inline EquipSellState& equipSellState() {
    return state<EquipSellState>();
}

struct EquipPickState {
    unsigned page = 1;
};
inline EquipPickState& equipPickState() {
    return state<EquipPickState>();
}

struct EquipSkillState {
    std::uint32_t selectEquipId = 0, selectSkillId = 0;
    engine::Point offset;  // of the strip of heads
};
inline EquipSkillState& equipSkillState() {
    return state<EquipSkillState>();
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
