// The picture of the tower on its page, and the player's leader who climbs it.
#include "Classes/screens/pve/TowerStair.h"

#include <algorithm>
#include <iterator>

#include "Classes/core/PlayerState.h"
#include "Classes/core/TeamManager.h"
#include "Classes/core/state/TowerState.h"
#include "Classes/ui/SuperAnimation.h"
#include "engine/action.h"
#include "engine/label.h"
#include "share/include/CardConfig.h"

namespace {

// Draws the tower as a bottom-up table of floor rows and moves the leader over it. `show` sets
// everything at once from a floor number, while `climb` and `fallBack` change `m_floor` by one,
// fade the guards concerned and hand the hops to `jump`. On most floors the leader only hops
// sideways while the table slides down under him; near the top the table rests and he rises
// himself. `m_floor` and `m_isUnderWay` are shared by all of this: they decide which guard reacts
// to a touch and whether a new move may start.
constexpr int kTop = TowerState::kFloors;
constexpr float kStep = 122, kRowHeight = 488;  // heights of a floor, and of a row of four floors
constexpr Point kPlace{0, -320}, kFoot{0, 210};
constexpr int kLastScrolled = 98;  // above this floor the tower stands still and the leader moves up
constexpr float kHopHeight = 50, kFadeSeconds = 1;
constexpr int kRowTag = 1, kFireworks = 2;
constexpr Color kBeaten{64, 64, 64};

// The table's offset that puts `floor` under the leader: floor 0 gives y = 210, floor 10 gives 210
// - 1220 = -1010. From floor 98 on the value stays the same, so the last jumps don't scroll.
Point offsetAt(int floor) {
    return kFoot - Point{0, kStep * static_cast<float>(std::min(floor, kLastScrolled))};
}

// These places must agree with the distances in `jumpsFrom`, or the leader would shift when `show`
// redraws him after a jump. Below the two highest floors he stands at the right on odd floors and
// at the left on even ones, at an unchanging height.
Point standingAt(int floor) {
    if (floor == kTop)
        return {255, 714};
    if (floor == kTop - 1)
        return {420, 537};
    return {floor % 2 != 0 ? 420.0f : 90.0f, 415};
}

// Empty if the team has no leader or his card has no configuration; `paintLead` then sets no
// picture.
std::string pictureOfLeader() {
    const CardData* const card = leaderOf(g_team_manager.getTeamByType(TEAM_PVE));
    const S_CardConfig* const kind =
        card ? CardConfig::GetInstance()->FindCardConfig(static_cast<int>(card->configId)) : nullptr;
    return kind ? kind->m_image : "";
}

}  // namespace

TowerStair::TowerStair(std::function<void()> nextTouched) : m_nextTouched(std::move(nextTouched)) {}

bool TowerStair::init() {
    const Size window = contentSize();
    constexpr float kUnderFoot = 20;  // floors here would show through the lower bar's transparent corners
    // A tall display has room above the upper bar and below the lower one: no floors are drawn there.
    setClip({0, kUnderFoot, window.width, window.height - kUnderFoot});
    // The table is one row taller than the window and starts 320 below it, so it also reaches 168
    // above it. The clip hides what sticks out.
    m_table = create<TableView>(this, Size{window.width, window.height + kRowHeight});
    m_table->setFillOrder(FillOrder::bottomUp);
    // The player can't scroll the tower; only `show` and `jump` move it.
    m_table->setTouchEnabled(false);
    m_table->setPosition(kPlace);
    addChild(m_table, -2);
    m_leader = create<Sprite>();
    m_leader->setAnchor({0, 0});
    m_leader->setScale(0.4f);
    addChild(m_leader, 8);
    m_sign = CreateAnimation(LookupAnimationConfigByName("towertarget"));
    if (m_sign) {
        if (const auto arrows = CreateAnimation(LookupAnimationConfigByName("towersign")))
            m_sign->addChild(arrows);
        m_sign->setPosition(165, 50);
        m_sign->setScale(1.8f);
    }
    return true;
}

void TowerStair::show(int climbed) {
    m_floor = climbed;
    m_isUnderWay = false;
    // Stopping the actions also drops a running jump's last step, so its `arrived` is never
    // called. That step would have cleared `m_isUnderWay`, which is why it is cleared here by
    // hand.
    m_leader->stopAllActions();
    // The sign hangs on a guard, so it is taken off before the rows are rebuilt, and `pointAtNext`
    // hangs it on the new guard afterwards.
    hideSign();
    m_table->setOffset(offsetAt(climbed));
    m_table->reloadData();
    paintLead();
    pointAtNext();
    // Fireworks still waiting from an earlier `show` would otherwise go on at a lower floor, or
    // mix with a new round at the top.
    stopActionByTag(kFireworks);
    if (climbed == kTop)
        reachThePeak();
}

// --- floors

Size TowerStair::cellSize(TableView&) {
    return {contentSize().width, kRowHeight};
}

Ref<TableCell> TowerStair::cellAt(TableView& table, int index) {
    auto cell = table.freeCell();
    if (!cell)
        cell = create<TableCell>();
    Ref<BabelTowerItem> row = cell->child<BabelTowerItem>(kRowTag);
    // A reused cell keeps its row if that row fits the new index; otherwise the row is built anew.
    if (!row || !row->fits(index)) {
        cell->removeAllChildren();
        row = create<BabelTowerItem>(index, [this](int floor) {
            // The floor is compared at the time of the touch, so a row that stays in use while the
            // leader moves still answers correctly.
            if (floor == m_floor + 1 && !m_isUnderWay)
                m_nextTouched();
        });
        if (!row)
            return cell;
        cell->addChild(row, 0, kRowTag);
    }
    row->show(index, m_floor);
    // Row 0 gets 100, row 3 gets 97.
    cell->setZ(100 - index);  // lower floors cover higher ones
    return cell;
}

const BabelTowerItem* TowerStair::rowOf(int floor) const {
    const TableCell* const cell = m_table->cellAtIndex(BabelTowerItem::rowOf(floor));
    return cell ? cell->child<BabelTowerItem>(kRowTag) : nullptr;
}

// `work` runs before this returns, so it may capture the caller's locals by reference. `chest` can
// be null, but `guard` can't.
void TowerStair::forGuard(int floor, const std::function<void(Sprite& guard, Sprite* chest)>& work) const {
    const BabelTowerItem* const row = rowOf(floor);
    if (Sprite* const guard = row ? row->guard(floor) : nullptr)
        work(*guard, row->chest(floor));
}

void TowerStair::pointAtNext() {
    hideSign();
    forGuard(m_floor + 1, [this](Sprite& guard, Sprite*) { guard.addChild(m_sign, -1); });
}

void TowerStair::hideSign() {
    // `m_sign` keeps its own reference, so the detached sign lives on until it is hung on another
    // guard.
    if (m_sign)
        m_sign->removeFromParent(false);
}

// --- the leader

void TowerStair::paintLead() {
    // The name is added as a new child each time, so the old one must go first.
    m_leader->removeAllChildren();
    if (const std::string picture = pictureOfLeader(); !picture.empty())
        m_leader->setFile(picture);
    m_leader->setPosition(standingAt(m_floor));
    // The label is scaled by 0.4 with its parent: its width of 570 takes 228 on the screen.
    const auto name = TextLabel::make(g_my_player_info.name, "Helvetica-Bold", 66, {570, 0});
    name->setFit(Fit::shrink);
    name->setColor({255, 163, 73});
    name->setOutline({0x1d, 0x0f, 0x07}, 5);
    name->setPosition(165, m_leader->contentSize().height);
    m_leader->addChild(name);
}

// Gives the way from `floor` to the next one. From `kTop - 1` it has two parts, {-245, 127} and
// {80, 50}, which lead from {420, 537} to {255, 714}, the place in `standingAt`.
std::vector<TowerStair::Jump> TowerStair::jumpsFrom(int floor, const Pace& pace) {
    if (floor == kTop - 2)
        return {{pace.seconds, {330, kStep}, pace.hopsTo99}};
    if (floor == kTop - 1)
        return {{0.75f * pace.seconds, {-245, 127}, pace.hopsTo100}, {pace.lastHop, {80, 50}, 1}};
    return {{pace.seconds, {floor % 2 != 0 ? -330.0f : 330.0f, 0}, pace.hops}};
}

void TowerStair::jump(const std::vector<Jump>& jumps, std::function<void()> arrived) {
    m_isUnderWay = true;
    std::vector<Ref<Action>> steps;
    for (const Jump& one : jumps)
        steps.push_back(jumpBy(one.seconds, one.by, kHopHeight, one.hops));
    steps.push_back(call([this, arrived = std::move(arrived)] {
        // Cleared before the call, so that `arrived` can start the next climb at once.
        m_isUnderWay = false;
        arrived();
    }));
    m_leader->runAction(sequence(steps));
    // `m_floor` must already be the target floor here. `jumps` must not be empty, since the scroll
    // takes as long as its first part.
    m_table->setOffset(offsetAt(m_floor), jumps.front().seconds);
}

void TowerStair::climb(const Pace& pace, std::function<void()> arrived) {
    // A refused climb never calls `arrived`.
    if (m_floor >= kTop || m_isUnderWay)
        return;
    hideSign();
    if (!m_table->cellsInUse().empty())
        BabelTowerItem::fetchGuards(m_table->cellsInUse().back()->index() + 1);
    // Both fades use `m_floor` before it grows: the next floor's guard gives way to the leader,
    // and the guard of the floor he leaves comes back, darkened and without a chest.
    forGuard(m_floor + 1, [&pace](Sprite& guard, Sprite* chest) {
        guard.runAction(fadeOut(pace.seconds));
        if (chest)
            chest->runAction(fadeOut(pace.seconds));
    });
    forGuard(m_floor, [](Sprite& guard, Sprite* chest) {
        guard.setVisible(true);
        guard.setColor(kBeaten);
        guard.runAction(fadeIn(kFadeSeconds));
        if (chest)
            chest->setVisible(false);
    });
    // The jump is chosen by the old floor, and `jump` then scrolls to the new one.
    const auto jumps = jumpsFrom(m_floor++, pace);
    jump(jumps, std::move(arrived));
}

void TowerStair::fallBack(std::function<void()> arrived) {
    if (m_floor <= 0 || m_isUnderWay)
        return;
    const auto fade = [this](int floor, const Ref<Action>& fading) {
        forGuard(floor, [&fading](Sprite& guard, Sprite* chest) {
            guard.runAction(fading);
            if (chest)
                chest->runAction(fading);
        });
    };
    // The reverse of the fades in `climb`: the guard returns to the floor that the leader leaves,
    // and the one below makes room for him.
    fade(m_floor, fadeIn(kFadeSeconds));
    fade(--m_floor, fadeOut(kFadeSeconds));
    // The way down is the way up from the lower floor, with its parts in reverse order and their
    // directions turned. From the top it is {-80, -50}, then {245, -127}.
    std::vector<Jump> jumps = jumpsFrom(m_floor, kBack);
    std::ranges::reverse(jumps);
    for (Jump& one : jumps)
        one.by = Point{} - one.by;
    jump(jumps, std::move(arrived));
}

// --- at the top

void TowerStair::reachThePeak() {
    constexpr float kPauses[] = {0.5f, 0.5f, 0.1f, 0.3f, 0.1f, 0.8f, 0.1f, 0.1f};
    std::vector<Ref<Action>> steps;
    // The pauses add up: the fireworks start after 0.5, 1.0, 1.1, 1.4, 1.5, 2.3, 2.4 and 2.5
    // seconds. Each pause needs a place at the same index in `paintFirework`.
    for (std::size_t i = 0; i < std::size(kPauses); ++i) {
        steps.push_back(delay(kPauses[i]));
        steps.push_back(call([this, i] { paintFirework(i); }));
    }
    const Ref<Action> fireworks = sequence(steps);
    fireworks->tag = kFireworks;
    runAction(fireworks);
}

void TowerStair::paintFirework(std::size_t index) {
    constexpr Point kPlaces[] = {{417, 885}, {387, 693}, {159, 817}, {332, 419},
                                 {458, 527}, {237, 798}, {98, 468},  {522, 723}};
    const auto firework = CreateAnimation(LookupAnimationConfigByName("towerwin"));
    if (!firework)
        return;
    firework->setPosition(kPlaces[index]);
    addChild(firework, 100);
}
