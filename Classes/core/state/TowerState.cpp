// How far the player has climbed in the tower.
#include "Classes/core/state/TowerState.h"

#include "Classes/core/state/PveState.h"

int getBabelTowerNowFloor() {
    const auto& won = pveState().finishedBattles;
    int floor = 0;
    // The ids run on without gaps, so floor 3 is battle 20100602. With 20100600, 20100601 and
    // 20100603 won, the count stops at 2.
    while (floor < TowerState::kFloors && won.contains(TowerState::kFirstBattle + floor))
        ++floor;
    return floor;
}

void leaveTower() {
    PveState& map = pveState();
    for (int floor = 0; floor < TowerState::kFloors; ++floor) {
        const int battle = TowerState::kFirstBattle + floor;
        // Only the tower's 100 ids go, so the map's other progress stays.
        map.finishedBattles.erase(battle);
        for (auto* const counts : {&map.stars, &map.battleCounts, &map.resetCounts})
            counts->erase(battle);
    }
}
