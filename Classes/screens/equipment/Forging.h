// Recipes for equipment: what they need, and how much of that the player has. A recipe's id is the kind of
// equipment that it makes. To make gear, the player needs its plan, which is made by a recipe of its own.
#pragma once

#include <functional>
#include <set>

#include "Classes/core/CardLists.h"
#include "Classes/core/SceneId.h"
#include "Classes/core/names.h"
#include "Classes/net/records/ItemMessages.h"
#include "Classes/ui/MaterialSlot.h"
#include "share/include/EquipComposeConfig.h"

struct Recipe {
    struct Part {
        S_ComposeEquipUnit wanted;
        int owned = 0;
        IdList pieces;  // equipment that will be used up
        bool isMet() const { return owned >= wanted.count; }
        // There are more pieces than needed, so the player can choose which are used up.
        bool isChoice() const { return wanted.type == S_ComposeEquipUnit::kEquip && owned > wanted.count; }
    };
    int configId = 0;
    int price = 0;
    std::vector<Part> parts;

    bool isPlan() const { return EquipComposeConfig::EquipType(configId) == S_ComposeEquipUnit::kBluePrint; }
    int partsMet() const;
    bool canBeMade() const;
    // The experience that the materials bring; the server keeps no more than the highest level needs.
    int experience() const;
    EquipComposeRequst request() const;
};

// For each part the recipe uses the chosen pieces if there are enough; else worn pieces first, then others.
Recipe recipeFor(int configId, const std::set<std::uint32_t>& chosen = {});
int planFor(int configId);
bool isHeldKind(int configId);

// Writes "Ready to make", or how many of the recipe's parts the player has.
void showState(TextLabel* label, const Recipe& recipe);
void showPart(MaterialSlot& slot, const Recipe::Part& part);
void openPartDetails(const Recipe::Part& part);
// Calls `make`, after a question if worn or precious pieces will be used up. If no piece will be used up and
// the bag is full, offers ways to make room instead.
void confirmMaking(Node& screen, const Recipe& recipe, const std::function<void()>& make);
