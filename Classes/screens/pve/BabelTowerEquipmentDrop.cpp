// The drops of a tower battle.
#include "Classes/screens/pve/BabelTowerEquipmentDrop.h"

#include "Classes/ui/Effects.h"
#include "engine/director.h"

namespace {

// Lets a battle's drops fly off one by one and then removes itself. The constructor queues the
// equipment first, then the items, and a timer starts one icon per tick. An icon moves and fades
// over the same time with the same slowing, so it is gone at the end of its path. Once the queue
// is empty, the layer stays for kLastSeconds, which must be longer than kFlight or the last icon
// would be cut off.
constexpr float kPause = 0.3f, kFlight = 1.5f, kSlowing = 1.5f, kLastSeconds = 2;

struct Path {
    Point control1, control2, end;
};

// Drops that start high on the screen fall. All others fly up and towards the other side of the screen. Odd
// and even drops take different paths.
Path pathFrom(Point origin, bool isOdd) {
    constexpr float kHigh = 700;
    Path path;
    if (origin.y > kHigh)
        path = {{150, -40}, {180, -300}, {50, -340}};
    else if (isOdd)
        path = {{40, 120}, {300, 160}, {340, 0}};
    else
        path = {{40, 320}, {300, 360}, {340, 60}};
    // With a design width of 640, an even drop from (400, 300) flies left: its end, relative to
    // the start, becomes (-340, 60).
    const bool fliesLeft = origin.y > kHigh ? !isOdd : origin.x >= director().designSize().width / 2;
    if (fliesLeft)
        for (Point* const point : {&path.control1, &path.control2, &path.end})
            point->x = -point->x;
    return path;
}

void fade(Node& picture) {
    picture.runAction(easeOut(fadeOut(kFlight), kSlowing));
    for (const auto& part : picture.children())
        fade(*part);
}

}  // namespace

BabelTowerEquipmentDrop::BabelTowerEquipmentDrop(Point leader, const BattleResult& result)
    : m_origin(leader + Point{50, 100}) {
    for (const EquipData& equip : result.new_equips)
        m_things.emplace_back(Thing::equipment, static_cast<int>(equip.configId));
    for (const ItemData& item : result.item_update.items)
        m_things.emplace_back(Thing::item, item.itemId);
    startTimer("drop", {.interval = kPause}, [this](float) { paintDrop(); });
}

void BabelTowerEquipmentDrop::paintDrop() {
    if (m_next == m_things.size()) {
        stopTimer("drop");
        return auto_remove_node(this, kLastSeconds);
    }
    const Path path = pathFrom(m_origin, m_next % 2 != 0);
    // The index moves on before the picture is checked, so a drop without one costs a tick but
    // can't stall the queue.
    const auto [kind, id] = m_things[m_next++];
    const auto icon = pictureOf(kind, id);
    if (!icon)
        return;
    icon->setScale(0.5f);
    icon->setPosition(m_origin);
    icon->runAction(easeOut(bezierBy(kFlight, path.control1, path.control2, path.end), kSlowing));
    fade(*icon);
    addChild(icon);
}

void createEquipmentDrop(Point leader, const BattleProgress& record) {
    const BattleResult& result = record.result;
    Scene* const scene = director().runningScene();
    if (scene && (!result.new_equips.empty() || !result.item_update.items.empty()))
        scene->addChild(create<BabelTowerEquipmentDrop>(leader, result), 100'000);
}
