// A row of the tower.
#include "Classes/screens/pve/BabelTowerItem.h"

#include <algorithm>

#include "Classes/core/NodeHelpers.h"
#include "Classes/core/state/TowerState.h"
#include "engine/base/text_format.h"
#include "engine/texture.h"
#include "share/include/CardConfig.h"

namespace {

// Draws one row of the tower and can be reused for other rows of the same layout. The constructor
// fixes the layout and the number of floors, init loads the layout, and show then sets the first
// floor and paints a guard above each button. Guards are looked up by battle id in the tower's
// state, and their pictures in the card configuration. Taps and searches count from the first
// floor, so they follow the row that was shown last.
constexpr float kGuardScale = 0.5f;
constexpr Size kGuardSize{340, 480};
constexpr int kChestEvery = 5;
constexpr Color kBeaten{64, 64, 64};

int firstFloorOf(int row) {
    // Row 0 holds floors 1 and 2, so row 1 starts at 4 * 1 - 1 = 3 and row 25 at 99.
    return row == 0 ? 1 : BabelTowerItem::kCentralFloors * row - 1;
}

std::string pictureOfGuard(int floor) {
    const auto& guards = towerState().m_floorMonster;
    const auto battle = static_cast<std::uint32_t>(TowerState::kFirstBattle + floor - 1);
    const auto guard = std::ranges::find(guards, battle, &TowerLeaderCard::battleId);
    const S_CardConfig* const card =
        guard == guards.end()
            ? nullptr
            : CardConfig::GetInstance()->FindCardConfig(static_cast<int>(guard->cardConfigId));
    return card ? card->m_image : "";
}

}  // namespace

const char* BabelTowerItem::layoutOf(int row) {
    // `fits` compares the pointers, not the text, so a layout must give the same pointer on each
    // call.
    static constexpr const char *kFoot = "tower_item_bottom_ccbi", *kCentral = "tower_item_central_ccbi",
                                *kTop = "tower_item_top_ccbi";
    return row == 0 ? kFoot : row == kRows - 1 ? kTop : kCentral;
}

BabelTowerItem::BabelTowerItem(int row, Touched touched)
    : m_layout(layoutOf(row)),
      m_touched(std::move(touched)),
      m_floors(row == 0 || row == kRows - 1 ? kCentralFloors / 2 : kCentralFloors) {}

void BabelTowerItem::bind(Bindings& file) {
    for (std::size_t i = 0; i < m_floors.size(); ++i) {
        file.member(formatText("btn%d", i + 1), m_floors[i].button);
        file.member(formatText("ttf%d", i + 1), m_floors[i].number);
        file.button(formatText("btn%dcallback", i + 1),
                    [this, i] { m_touched(m_first + static_cast<int>(i)); });
    }
}

bool BabelTowerItem::init() {
    return loadDesignerFile(*this, m_layout) != nullptr;
}

void BabelTowerItem::fetchGuards(int row) {
    if (row >= kRows)
        return;
    const int first = firstFloorOf(row);
    // Four floors are tried even in the short rows: row 0 also loads floors 3 and 4. A floor
    // without a known guard gives an empty name and is skipped.
    for (int floor = first; floor < first + kCentralFloors; ++floor)
        if (const std::string picture = pictureOfGuard(floor); !picture.empty())
            loadTextureAhead(picture);
}

void BabelTowerItem::show(int row, int climbed) {
    m_first = firstFloorOf(row);
    m_climbed = climbed;
    for (std::size_t i = 0; i < m_floors.size(); ++i) {
        write(m_floors[i].number, formatText("%d", m_first + static_cast<int>(i)));
        // This takes the old chest away too, since it is the guard's child.
        if (m_floors[i].guard)
            m_floors[i].guard->removeFromParent();
        paintMonster(i);
    }
}

void BabelTowerItem::paintMonster(std::size_t position) {
    const int number = m_first + static_cast<int>(position);
    Floor& floor = m_floors[position];
    const std::string picture = pictureOfGuard(number);
    floor.guard = picture.empty() ? nullptr : Sprite::fromFile(picture);
    if (!floor.guard) {  // unknown guard: an empty sprite, on which the sign for the next floor can hang
        floor.guard = create<Sprite>();
        floor.guard->setContentSize(kGuardSize);
    }
    floor.guard->setScale(kGuardScale);
    // With climbed = 7, guard 7 is hidden because the leader stands there, guard 6 is dark and
    // guard 8 keeps its colours.
    floor.guard->setVisible(number != m_climbed);
    if (number <= m_climbed)
        floor.guard->setColor(kBeaten);
    floor.guard->setPosition(floor.button->position() + Point{0, 15});
    addChild(floor.guard, 10);
    // Cleared before the early returns, or a reused row would still hand out the chest of an
    // earlier floor.
    floor.chest = nullptr;
    if (number % kChestEvery != 0 || number <= m_climbed)
        return;
    floor.chest = create_sprite("gold_box_png");
    if (!floor.chest)
        return;
    // Measured in the guard's unscaled picture: floor 10 has its chest at x = 250, floor 5 at x =
    // 70.
    floor.chest->setPosition(number % (2 * kChestEvery) == 0 ? 250 : 70, 105);
    floor.guard->addChild(floor.chest, 1);
}

const BabelTowerItem::Floor* BabelTowerItem::find(int floor) const {
    // In row 1, m_first is 3: floor 6 gives position 3, the last one, and floor 7 gives 4, hence
    // null.
    const int position = floor - m_first;
    return position >= 0 && position < static_cast<int>(m_floors.size())
               ? &m_floors[static_cast<std::size_t>(position)]
               : nullptr;
}

Sprite* BabelTowerItem::guard(int floor) const {
    const Floor* const found = find(floor);
    return found ? found->guard.get() : nullptr;
}

Sprite* BabelTowerItem::chest(int floor) const {
    const Floor* const found = find(floor);
    return found ? found->chest.get() : nullptr;
}
