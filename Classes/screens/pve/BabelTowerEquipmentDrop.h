// The drops of a tower battle: equipment and items fly away from the player's leader, one by one, and fade.
#pragma once

#include <utility>
#include <vector>

#include "Classes/core/names.h"
#include "Classes/net/records/BattleRecord.h"
#include "Classes/ui/Things.h"

class BabelTowerEquipmentDrop : public Layer {
public:
    BabelTowerEquipmentDrop(Point leader, const BattleResult& result);

private:
    void paintDrop();

    const Point m_origin;
    std::vector<std::pair<Thing, int>> m_things;
    std::size_t m_next = 0;
};

// Adds the drops to the running scene, if the battle brought any.
void createEquipmentDrop(Point leader, const BattleProgress& record);
