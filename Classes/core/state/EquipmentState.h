// What the equipment screens show, and what they hand to each other. An id of 0 means none.
#pragma once

#include <algorithm>
#include <cstdint>
#include <optional>
#include <set>
#include <utility>

#include "Classes/core/SceneId.h"
#include "Classes/core/state/State.h"
#include "Classes/net/records/TeamRecords.h"
#include "engine/geometry.h"
#include "share/include/EquipComposeConfig.h"

struct EquipmentState {
    std::uint32_t heroId = 0;  // card id of the chosen hero; 0: an empty place is chosen
    int selectHeroPlace = 0;   // index of the chosen place, the leader first; tells empty places apart
    int selectEquipPos = 0;    // the slot to be filled

    // Index of `heroId` in the team; a `heroId` of 0 finds the first empty place. -1: not found.
    int positionIn(const OneTeam& team) const {
        const auto found = std::ranges::find(team.members, heroId, &CardEquips::cardId);
        return found == team.members.end() ? -1 : static_cast<int>(found - team.members.begin());
    }
};
inline EquipmentState& equipmentState() {
    return place<EquipmentState>();
}

struct EquipBagState {
    unsigned page = 1;
    bool pickForChat = false;  // the player picks a piece to link in the chat
};
inline EquipBagState& equipBagState() {
    return state<EquipBagState>();
}

struct EquipSellState {
    unsigned page = 1;
    std::set<std::uint32_t> selected;  // pieces to be sold; kept while a piece's details are shown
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
    engine::Point offset;  // scroll position of the strip of equipment
};
inline EquipSkillState& equipSkillState() {
    return place<EquipSkillState>();
}

struct EquipUpgradeState {
    std::uint32_t selectEquipId = 0;
    std::optional<engine::Point> offset;  // scroll position of the strip of equipment
};
inline EquipUpgradeState& equipUpgradeState() {
    return place<EquipUpgradeState>();
}

// The page where the player picks the pieces of equipment that another page will consume.
struct EquipSwallowState {
    enum Type { strengthen, compose } type = strengthen;
    S_ComposeEquipUnit composeInfo;    // for `compose`: the kind and number of pieces needed
    std::set<std::uint32_t> selected;  // ticked pieces; kept while a piece's details are shown
    bool isConfirmed = false;          // the player has confirmed `selected`: the other page takes it over

    // Returns the confirmed choice, which may be empty, to the page that asked for it, and only once.
    // Otherwise returns nothing.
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
    int selectEquipId = 0;           // the recipe, by the config id of the piece that it makes
    std::set<std::uint32_t> chosen;  // pieces to be consumed; too few for a part of the recipe count as none
};
inline EquipComposeState& equipComposeState() {
    return place<EquipComposeState>();
}

struct EquipCatalogueState {
    int tab = 0;  // 0 to 4: all, blue, purple, orange, red
    int page = 0;
    // Recipes that the player has forged at least once, and whether the server has sent them yet.
    std::set<std::uint32_t> composedOnce;
    bool composedListKnown = false;
};
inline EquipCatalogueState& equipCatalogueState() {
    return state<EquipCatalogueState>();
}

// The page where plans are made from items: the chosen plan, by its config id.
struct EquipPaperState {
    int selectEquipId = 0;
};
inline EquipPaperState& equipPaperState() {
    return state<EquipPaperState>();
}
