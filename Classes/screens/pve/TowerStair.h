// The tower as it stands behind its screen: the floors in sight, and the player's leader, who climbs them.
#pragma once

#include "Classes/screens/pve/BabelTowerItem.h"
#include "engine/table_view.h"

class TowerStair : public Layer, public TableDataSource {
public:
    // How the leader jumps from floor to floor.
    struct Pace {
        float seconds;
        int hops, hopsTo99, hopsTo100;
        float lastHop;  // seconds, onto the top
    };
    static constexpr Pace kByHand{1, 4, 4, 3, 0.5f}, kQuick{2, 8, 5, 6, 1}, kBack{1, 4, 4, 3, 0.25f};

    explicit TowerStair(std::function<void()> nextTouched);
    bool init() override;

    // Draws all anew: so many floors are climbed.
    void show(int climbed);
    int leaderFloor() const { return m_floor; }
    Point leaderPlace() const { return m_leader->position(); }
    // To the next floor, whose guard makes room, or back to the one before. Nothing happens above the top.
    void climb(const Pace& pace, std::function<void()> arrived);
    void fallBack(std::function<void()> arrived);

    void pointAtNext();
    void hideSign();

    int numberOfCells(TableView&) override { return BabelTowerItem::kRows; }
    Size cellSize(TableView&) override;
    Ref<TableCell> cellAt(TableView& table, int index) override;

private:
    struct Jump {
        float seconds;
        Point by;
        int hops;
    };
    static std::vector<Jump> jumpsFrom(int floor, const Pace& pace);
    void jump(const std::vector<Jump>& jumps, std::function<void()> arrived);
    void paintLead();
    void paintFirework(std::size_t index);
    void reachThePeak();
    const BabelTowerItem* rowOf(int floor) const;
    // Works on the guard and on his chest; a floor out of sight has neither.
    void forGuard(int floor, const std::function<void(Sprite& guard, Sprite* chest)>& work) const;

    const std::function<void()> m_nextTouched;
    Ref<TableView> m_table;
    Ref<Sprite> m_leader;
    Ref<Node> m_sign;
    int m_floor = 0;  // that the leader stands on
    bool m_isUnderWay = false;
};
