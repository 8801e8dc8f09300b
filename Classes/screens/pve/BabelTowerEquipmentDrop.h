// Equipment and items fly out of the leader, one after the other, and fade away.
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

// Over the running scene; nothing when the battle has brought neither.
void createEquipmentDrop(Point leader, const BattleProgress& record);
