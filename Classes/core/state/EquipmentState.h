// Where the equipment screens open, and what they hand to each other. Ids are 0 while nothing is chosen.
#pragma once

#include <cstdint>
#include <optional>
#include <set>
#include <utility>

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
    return place<EquipmentState>();
}

struct EquipBagState {
    unsigned page = 1;
    bool pickForChat = false;  // a tap puts the piece's link into the chat
};
inline EquipBagState& equipBagState() {
    return state<EquipBagState>();
}

struct EquipSellState {
    unsigned page = 1;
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
    return place<EquipSkillState>();
}

struct EquipUpgradeState {
    std::uint32_t selectEquipId = 0;
    std::optional<engine::Point> offset;  // of the strip of heads
};
inline EquipUpgradeState& equipUpgradeState() {
    return place<EquipUpgradeState>();
}

// The choice of pieces that another screen will use up.
struct EquipSwallowState {
    enum Type { strengthen, compose } type = strengthen;
    S_ComposeEquipUnit composeInfo;    // what the recipe wants
    std::set<std::uint32_t> selected;  // outlives a look at a piece's details
    bool isConfirmed = false;          // whoever asked takes them

    // For the one who asked, and once. A choice of nothing is one too; none when it was given up.
    std::optional<std::set<std::uint32_t>> takeSelected(Type asker) {
        auto ids = std::exchange(selected, {});
        if (!std::exchange(isConfirmed, false) || type != asker)
            return {};
        return ids;
    }
};
inline EquipSwallowState& equipSwallowState() {
    return place<EquipSwallowState>();
}

struct EquipComposeState {
    int selectEquipId = 0;           // the recipe: the kind of equipment that it makes
    std::set<std::uint32_t> chosen;  // pieces to be used up; none: the first that fit
};
inline EquipComposeState& equipComposeState() {
    return place<EquipComposeState>();
}

struct EquipCatalogueState {
    int tab = 0;  // all, blue, purple, orange, red
    int page = 0;
    // Recipes that the player has composed at least once, and whether the server has told them.
    std::set<std::uint32_t> composedOnce;
    bool composedListKnown = false;
};
inline EquipCatalogueState& equipCatalogueState() {
    return state<EquipCatalogueState>();
}

// A recipe for a plan, made from items.
struct EquipPaperState {
    int selectEquipId = 0;
};
inline EquipPaperState& equipPaperState() {
    return state<EquipPaperState>();
}
