// Making equipment: what a recipe takes, and what the player has of it. A recipe has the number of the kind
// that it makes; a plan, which most recipes take, is made by one itself.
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
        IdList pieces;  // of equipment, that will be used up
        bool isMet() const { return owned >= wanted.count; }
        // Which pieces are used up is for the player to say.
        bool isChoice() const { return wanted.type == S_ComposeEquipUnit::kEquip && owned > wanted.count; }
    };
    int configId = 0;
    int price = 0;
    std::vector<Part> parts;

    bool isPlan() const { return EquipComposeConfig::EquipType(configId) == S_ComposeEquipUnit::kBluePrint; }
    int partsMet() const;
    bool canBeMade() const;
    // That the new piece starts with.
    int experience() const;
    EquipComposeRequst request() const;
};

// The chosen pieces are used up if there are enough of their kind; else those that heroes wear come first.
Recipe recipeFor(int configId, const std::set<std::uint32_t>& chosen = {});
int planFor(int configId);
bool isHeldKind(int configId);

// "Ready to make", or how many of its parts are there.
void showState(TextLabel* label, const Recipe& recipe);
void showPart(MaterialSlot& slot, const Recipe::Part& part);
void lookAtPart(const Recipe::Part& part);
// What heroes wear, and what is precious, is not used up without a question; and what uses up no piece needs
// room.
void confirmMaking(Node& screen, const Recipe& recipe, const std::function<void()>& make);
