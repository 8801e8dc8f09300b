// The picture of the tower on its page: the visible floors, and the player's leader who climbs them.
#pragma once

#include "Classes/screens/pve/BabelTowerItem.h"
#include "engine/table_view.h"

class TowerStair : public Layer, public TableDataSource {
public:
    // How fast the leader jumps to the next floor, and in how many hops.
    struct Pace {
        float seconds;
        int hops, hopsTo99, hopsTo100;
        float lastHop;  // seconds of the last hop, onto the top
    };
    static constexpr Pace kByHand{1, 4, 4, 3, 0.5f}, kQuick{2, 8, 5, 6, 1}, kBack{1, 4, 4, 3, 0.25f};

    explicit TowerStair(std::function<void()> nextTouched);
    bool init() override;

    // Redraws the tower with the leader on floor `climbed`.
    void show(int climbed);
    int leaderFloor() const { return m_floor; }
    Point leaderPlace() const { return m_leader->position(); }
    // Move the leader a floor up or down. Nothing happens at the tower's end, or while he is moving.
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
    // Calls `work` with the floor's guard and chest, if the floor is visible.
    void forGuard(int floor, const std::function<void(Sprite& guard, Sprite* chest)>& work) const;

    const std::function<void()> m_nextTouched;
    Ref<TableView> m_table;
    Ref<Sprite> m_leader;
    Ref<Node> m_sign;
    int m_floor = 0;  // the leader's floor; while he moves, the floor that he moves to
    bool m_isUnderWay = false;
};
