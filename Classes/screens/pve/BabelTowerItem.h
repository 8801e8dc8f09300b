// A row of the tower: four floors with their guards, or two in the lowest and in the highest row.
#pragma once

#include <functional>
#include <vector>

#include "Classes/core/names.h"
#include "engine/control_button.h"
#include "engine/designer.h"
#include "engine/label.h"
#include "engine/sprite.h"

class BabelTowerItem : public Layer, public DesignerOwner {
public:
    static constexpr int kRows = 26, kCentralFloors = 4;
    static int rowOf(int floor) { return floor <= 2 ? 0 : (floor + 1) / kCentralFloors; }
    static const char* layoutOf(int row);

    using Touched = std::function<void(int floor)>;
    BabelTowerItem(int row, Touched touched);
    bool init() override;
    void bind(Bindings& file) override;
    bool fits(int row) const { return layoutOf(row) == m_layout; }

    // Draws the floors of `row`, for which `fits` must be true. The leader stands on floor `climbed`.
    void show(int row, int climbed);
    // Loads the guards' pictures ahead, so that the climb doesn't stutter.
    static void fetchGuards(int row);
    // The picture of a floor's guard; null if the floor isn't in this row.
    Sprite* guard(int floor) const;
    Sprite* chest(int floor) const;  // a child of the guard's picture; null if no chest is shown

private:
    struct Floor {
        Ref<ControlButton> button;
        Ref<Label> number;
        Ref<Sprite> guard, chest;
    };
    void paintMonster(std::size_t position);
    const Floor* find(int floor) const;

    const char* const m_layout;
    const Touched m_touched;
    std::vector<Floor> m_floors;
    int m_first = 0, m_climbed = 0;
};
