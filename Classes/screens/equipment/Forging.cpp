// Recipes for equipment.
#include "Classes/screens/equipment/Forging.h"

#include <algorithm>

#include "Classes/core/Colours.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/Precious.h"
#include "Classes/ui/BagRoom.h"
#include "Classes/ui/Boxes.h"
#include "engine/base/text_format.h"
#include "share/include/EquipConfig.h"
#include "share/include/Numbers.h"

namespace {

// Matches recipes with what the player owns. recipeFor() builds a snapshot with a part for each
// material, and the other functions read that snapshot: whether it can be made, what it brings,
// what to send. Since the snapshot doesn't follow later changes in the bag, it has to be built
// anew after them. The pieces listed in its parts are the very ones that request() sends and
// confirmMaking() asks about.
constexpr int kFirstPlan = 10000;  // a recipe's id plus this is the id of its plan

Recipe::Part partFor(const S_ComposeEquipUnit& wanted, const std::set<std::uint32_t>& chosen) {
    Recipe::Part part{.wanted = wanted};
    if (wanted.type == S_ComposeEquipUnit::kItem) {
        // Items are counted by kind, so the list of pieces stays empty.
        part.owned = heldItems(wanted.id);
        return part;
    }
    const IdList owned = GetSpecifiedEquipmentAllId(wanted.id, false);
    const auto needed = static_cast<std::size_t>(wanted.count);
    part.owned = static_cast<int>(owned.size());
    std::ranges::copy_if(owned, std::back_inserter(part.pieces),
                         [&chosen](std::uint32_t id) { return chosen.contains(id); });
    // Too few chosen pieces are dropped, not topped up: with 3 needed, 2 chosen and 5 owned, the
    // first 3 owned are used. If the player owns only 2 of 3, the resize below leaves none, so a
    // part that isn't met uses up nothing.
    if (part.pieces.size() < needed)
        part.pieces = owned;
    part.pieces.resize(owned.size() < needed ? 0 : needed);
    return part;
}

Thing kindOf(const Recipe::Part& part) {
    return part.wanted.type == S_ComposeEquipUnit::kItem ? Thing::item : Thing::equipment;
}

IdList piecesOf(const Recipe& recipe) {
    IdList pieces;
    for (const Recipe::Part& part : recipe.parts)
        pieces.insert(pieces.end(), part.pieces.begin(), part.pieces.end());
    return pieces;
}

}  // namespace

int Recipe::partsMet() const {
    return static_cast<int>(std::ranges::count_if(parts, &Part::isMet));
}

bool Recipe::canBeMade() const {
    // With a price of 100, 100 gold is too little and 101 is enough. Plans skip the test because
    // their price stays 0, and 0 > 0 would refuse a player without gold.
    const bool isPaid = isPlan() || g_my_player_info.gold > price;  // by rule, one gold must be left
    // all_of() is true for an empty list, so a recipe without parts has to be refused separately.
    return isPaid && !parts.empty() && std::ranges::all_of(parts, &Part::isMet);
}

int Recipe::experience() const {
    // Summed as a double, so that the rate applies to the whole sum and the conversion to int
    // happens once.
    double sum = 0;
    for (const std::uint32_t id : piecesOf(*this))
        if (const EquipData* equip = my_equip_data_manager.GetByID(id))
            sum += equip->exp;
    return toInt(sum * EquipConfig::GetInstance()->GetEquipExpRate());
}

EquipComposeRequst Recipe::request() const {
    EquipComposeRequst request{.equipId = configId};
    for (const std::uint32_t id : piecesOf(*this))
        request.materialEquipIds.push_back(static_cast<std::int32_t>(id));
    for (const Part& part : parts)
        if (part.wanted.type == S_ComposeEquipUnit::kItem && part.owned > 0)
            request.items.push_back({.itemId = part.wanted.id, .count = part.wanted.count});
    return request;
}

Recipe recipeFor(int configId, const std::set<std::uint32_t>& chosen) {
    Recipe recipe{.configId = configId};
    if (!recipe.isPlan())
        recipe.price = EquipConfig::GetInstance()->GetComposeCost(configId);
    // An id without a row leaves the parts empty, and canBeMade() then says no.
    if (const S_ComposeEquipOne* row = EquipComposeConfig::GetInstance()->GetComposeByID(configId))
        for (const S_ComposeEquipUnit& wanted : row->units)
            recipe.parts.push_back(partFor(wanted, chosen));
    return recipe;
}

int planFor(int configId) {
    return configId + kFirstPlan;
}

bool isHeldKind(int configId) {
    return std::ranges::any_of(my_equip_data_manager.GetAllID(), [configId](std::uint32_t id) {
        return my_equip_data_manager.GetByID(id)->configId == static_cast<std::uint32_t>(configId);
    });
}

void showState(TextLabel* label, const Recipe& recipe) {
    if (!label)
        return;
    const bool isReady = recipe.canBeMade();
    // Gold isn't a part: a recipe with 3 of 3 parts but too little gold shows "3/3" in the colour
    // for not enough.
    label->setText(isReady ? LocalizedText("EquipmentComposable")
                           : formatText("%d/%d", recipe.partsMet(), recipe.parts.size()));
    label->setColor(colours::enough(isReady));
}

void showPart(MaterialSlot& slot, const Recipe::Part& part) {
    slot.show(kindOf(part), part.wanted.id, part.owned, part.wanted.count);
}

void openPartDetails(const Recipe::Part& part) {
    openDetails(kindOf(part), part.wanted.id, From::album);
}

void confirmMaking(Node& screen, const Recipe& recipe, const std::function<void()>& make) {
    const IdList pieces = piecesOf(recipe);
    // If a piece is used up, it leaves a place for the new one, so a full bag matters only when
    // none is.
    if (pieces.empty() && isEquipBagFull(screen))
        return;
    // Worn pieces are tested first, so a set with both worn and precious pieces brings up the
    // question about worn ones.
    const char* question = std::ranges::any_of(pieces, isEquipmentArmed) ? "composeEquipmentTip2"
                           : std::ranges::any_of(pieces, preciousTo(UseUp::forgeEquip))
                               ? "composeEquipmentTip"
                               : nullptr;
    if (!question)
        return make();
    ShowAlertView(LocalizedText(question),
                  {{LocalizedText("alertview_confirm"), make}, {LocalizedText("alertview_cancel"), nullptr}});
}
