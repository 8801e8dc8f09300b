// Rules of feeding equipment to other equipment.
#include "Classes/screens/equipment/Feeding.h"

#include <algorithm>

#include "Classes/core/PlayerState.h"
#include "Classes/ui/FeedingBench.h"
#include "share/include/ComputerSwallowValue.h"

// Works out what a piece may eat, what that brings and what it costs. The eater is removed from
// both lists of food, so a piece never feeds on itself. Ids without a record add no experience and
// cost nothing.
IdList piecesToFeed(std::uint32_t eater) {
    IdList pieces = GetSellableEquipmentAllId(true);
    std::erase(pieces, eater);
    return pieces;
}

Pieces worstPieces(std::uint32_t eater) {
    IdList pieces = GetAutoFillEquipmentUpAllId();
    std::erase(pieces, eater);
    const EquipData* const equip = my_equip_data_manager.GetByID(eater);
    // The meal is measured against the missing experience; an unknown eater misses 0.
    return mealOf(pieces, equip ? experienceMissing(*equip) : 0,
                  [](std::uint32_t id) { return experienceOf(Pieces{id}); });
}

int experienceOf(const Pieces& pieces) {
    int sum = 0;
    for (const std::uint32_t id : pieces)
        if (const EquipData* equip = my_equip_data_manager.GetByID(id))
            sum += ComputerSwallowValue::getEvolveExp(equip->configId, equip->exp);
    return sum;
}

// The price depends on the eater's kind, its present level and the number of pieces, not on which
// pieces they are.
int priceOfFeeding(std::uint32_t eater, std::size_t count) {
    const EquipData* equip = my_equip_data_manager.GetByID(eater);
    return equip ? ComputerSwallowValue::getCost(
                       equip->configId,
                       static_cast<std::uint32_t>(EquipConfig::GetInstance()->GetLevel(*equip)),
                       static_cast<std::uint32_t>(count))
                 : 0;
}

int experienceMissing(const EquipData& equip) {
    // Never negative: a piece with 1200 experience where 1000 is enough misses 0, not -200.
    return std::max(0, EquipConfig::GetInstance()->GetLevelMaxNeedExp(static_cast<int>(equip.configId)) -
                           toInt(equip.exp));
}
