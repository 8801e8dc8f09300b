// A list that builds only the cells in sight.
#include "engine/table_view.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "engine/control_button.h"

namespace engine {
namespace {

// Keeps cells for the rows in sight and recycles the others through `m_free`. `updateContentSize`
// asks the source for the number and size of the cells; `scrolled` calls `showCells`, which puts
// away cells out of sight and asks for the missing ones. Nothing is shown before the first
// `reloadData` sets `m_loaded`. Source, delegate and cells may call back into the list, so
// `m_build` tells a running `showCells` to stop when its work is outdated.
constexpr float kNearly = 0.01f;  // a cell that only touches the edge is out of sight

// A hash of everything visible in a cell.
std::size_t lookOf(const Node& node) {
    std::size_t look = node.look();
    // Multiplying before adding makes the order of the children count.
    const auto add = [&look](std::size_t value) { look = look * 31 + value; };
    add(node.isVisible());
    for (const Ref<Node>& child : node.children())
        add(lookOf(*child));
    return look;
}

void dropButtonPresses(Node& node) {
    if (auto* const button = dynamic_cast<ControlButton*>(&node))
        button->dropPress();
    for (const Ref<Node>& child : node.children())
        dropButtonPresses(*child);
}

}  // namespace

TableView::TableView(TableDataSource* source, Size view, Node* content)
    : ScrollView(view, content), m_source(source) {
    // The direction comes first, since the content's size depends on it.
    setDirection(ScrollDirection::vertical);
    updateContentSize();
}

void TableView::updateContentSize() {
    const Size before = scrollSize();
    const Point lowest = smallestOffset();
    m_count = m_source ? std::max(0, m_source->numberOfCells(*this)) : 0;
    m_cellSize = m_source ? m_source->cellSize(*this) : Size{};
    const auto count = static_cast<float>(m_count);
    setScrollSize(isHorizontal() ? Size{m_cellSize.width * count, m_cellSize.height}
                                 : Size{m_cellSize.width, m_cellSize.height * count});
    const bool hangs = !isHorizontal() && m_order == FillOrder::topDown;
    if (before == scrollSize())
        return;
    countAsNew();
    // Row 0 hangs at the upper end of a top-down list, so the content moves by the growth to keep
    // the rows in place. In a view 300 high, going from 10 to 12 cells of 50 changes the smallest
    // offset from -200 to -300, a shift of -100.
    if (m_loaded)
        shiftContent(hangs ? smallestOffset() - lowest : Point{});
}

Point TableView::smallestOffset() const {
    const Size size = scrollSize();
    if (isHorizontal())
        return {std::min(0.0f, viewSize().width - size.width), 0};
    const float lowest = viewSize().height - size.height;
    // Top-down, a short list gets a positive offset so that it hangs from the top: 100 of content
    // in a view of 300 gives 200. Bottom-up it stays at 0.
    return {0, m_order == FillOrder::topDown ? lowest : std::min(0.0f, lowest)};
}

Point TableView::placeOf(int index) const {
    const auto i = static_cast<float>(index);
    if (isHorizontal())
        return {i * m_cellSize.width, 0};
    return {0, m_order == FillOrder::topDown ? scrollSize().height - (i + 1) * m_cellSize.height
                                             : i * m_cellSize.height};
}

std::pair<int, int> TableView::indexesInSight() const {
    const float cell = isHorizontal() ? m_cellSize.width : m_cellSize.height;
    if (cell <= 0 || m_count == 0)
        return {0, 0};
    float from = isHorizontal() ? -offset().x : -offset().y;
    float to = from + (isHorizontal() ? viewSize().width : viewSize().height);
    // Measures from the top instead. The pair holds both results before `tie` assigns them, as
    // each needs the other's old value. With 10 cells of 50, a view of 120 and offset -330, 330 to
    // 450 becomes 50 to 170, which gives rows 1 to 3; row 0 only touches the edge.
    if (!isHorizontal() && m_order == FillOrder::topDown)
        std::tie(from, to) = std::pair(scrollSize().height - to, scrollSize().height - from);
    const int first = static_cast<int>(std::floor((from + kNearly) / cell));
    const int last = static_cast<int>(std::ceil((to - kNearly) / cell));
    return {std::clamp(first, 0, m_count), std::clamp(last, 0, m_count)};
}

// --- cells

Ref<TableCell> TableView::freeCell() {
    if (m_free.empty())
        return nullptr;
    Ref<TableCell> cell = std::move(m_free.back());
    m_free.pop_back();
    return cell;
}

TableCell* TableView::cellAtIndex(int index) const {
    for (const Ref<TableCell>& cell : m_cells)
        if (cell->index() == index)
            return cell;
    return nullptr;
}

void TableView::putAway(std::size_t position) {
    // The cell leaves `m_cells` before its `onExit` can run, and becomes free only after it has
    // left its parent, so callbacks find neither a stale entry nor a cell still in use.
    const Ref<TableCell> cell = std::move(m_cells[position]);
    m_cells.erase(m_cells.begin() + static_cast<std::ptrdiff_t>(position));
    cell->removeFromParent();
    m_free.push_back(cell);
}

void TableView::showCells() {
    const int build = ++m_build;
    const auto [first, last] = indexesInSight();
    // Goes backwards, so that erasing doesn't move the positions still to come. Cells are put away
    // before new ones are requested, so that the source can reuse them.
    for (std::size_t i = m_cells.size(); i-- > 0;)
        if (m_cells[i]->index() < first || m_cells[i]->index() >= last) {
            putAway(i);
            if (build != m_build)  // an `onExit` has changed the list
                return;
        }
    for (int index = first; index < last; ++index) {
        if (cellAtIndex(index))
            continue;
        const Ref<TableCell> cell = m_source ? m_source->cellAt(*this, index) : nullptr;
        if (build != m_build)
            return;
        // A gap isn't remembered: the next `showCells` asks for this row again.
        if (!cell)
            continue;
        cell->m_index = index;
        cell->setAnchor({0, 0});
        cell->setPosition(placeOf(index));
        // Keeps `m_cells` sorted by index, also when rows come into sight before the first one.
        const auto place = std::find_if(m_cells.begin(), m_cells.end(), [index](const Ref<TableCell>& other) {
            return other->index() > index;
        });
        m_cells.insert(place, cell);
        content()->addChild(cell, cell->z(), cell->tag());
        if (build != m_build)
            return;
    }
}

void TableView::reloadData() {
    const std::size_t before = lookOfCells();
    ++m_build;
    while (!m_cells.empty())
        putAway(m_cells.size() - 1);
    updateContentSize();

    Point place = offset();
    if (!m_loaded) {
        if (!m_offsetSet)
            place = isHorizontal() || m_order == FillOrder::bottomUp ? Point{} : smallestOffset();
        else if (!bounces())
            place = withinBounds(place);
    }
    // Must come before `moveContent`, as `scrolled` does nothing until then.
    m_loaded = true;
    moveContent(place);
    // A tap that has begun stays valid if the new cells look just like the old ones.
    if (lookOfCells() != before)
        dropTap();
}

void TableView::refresh(const std::function<void(TableCell& cell)>& fill) {
    updateContentSize();
    const std::vector<Ref<TableCell>> cells = m_cells;  // a copy: `fill` may change the list
    for (const Ref<TableCell>& cell : cells)
        if (cell->index() < m_count)
            fill(*cell);
    // In a top-down list the places depend on the content's height: with two more cells of 50, row
    // 0 goes from 450 to 550.
    for (const Ref<TableCell>& cell : m_cells)
        cell->setPositionY(placeOf(cell->index()).y);
    moveContent(offset());
}

std::size_t TableView::lookOfCells() const {
    std::size_t look = 0;
    for (const Ref<TableCell>& cell : m_cells)
        look = look * 31 + lookOf(*cell);
    return look;
}

void TableView::dropTaps() {
    countAsNew();
    dropTap();
    for (const Ref<TableCell>& cell : m_cells)
        dropButtonPresses(*cell);
}

void TableView::setOffset(Point offset) {
    if (!m_loaded) {
        // Only remembers the place; the first `reloadData` then starts there instead of at row 0.
        m_offsetSet = true;
        content()->setPosition(offset);
        return;
    }
    ScrollView::setOffset(offset);
}

void TableView::scrolled() {
    if (!m_loaded)
        return;
    showCells();
    if (m_delegate)
        m_delegate->tableScrolled(*this);
    ScrollView::scrolled();
}

// --- taps

void TableView::touchEnded(Touch& touch) {
    const bool tapped =
        staysUnder(touch) && !touch.hasMoved() && mayPick() && !touch.wasTakenBelow(touchNumber());
    // Keeps the list alive if a callback releases it.
    const Ref<TableView> held(this);
    ScrollView::touchEnded(touch);
    if (tapped && isTouchEnabled())
        tap(touch);
}

// The index of the cell under the touch: -1 in a list without cells, negative before the first cell, and
// greater than any cell's index past the last one.
int TableView::indexAt(const Touch& touch) const {
    if (m_cells.empty())
        return -1;
    const Point point = touch.point(*content());
    const float along = isHorizontal()                  ? point.x / m_cellSize.width
                        : m_order == FillOrder::topDown ? (scrollSize().height - point.y) / m_cellSize.height
                                                        : point.y / m_cellSize.height;
    // `floor` matters before the first cell: -0.4 becomes -1, while a cast alone would make it row
    // 0.
    return static_cast<int>(std::floor(along));
}

void TableView::tap(const Touch& touch) {
    const int index = indexAt(touch);
    if (!m_delegate || index < 0)
        return;
    const bool outside = !Rect(Point{}, viewSize()).contains(touch.point(*this));
    // Past the end the last cell stands in: of 10 cells, index 12 gives cell 9. If that cell isn't
    // in sight, the tap does nothing.
    if (TableCell* cell = cellAtIndex(std::min(index, m_count - 1))) {
        const Ref<TableCell> held(cell);
        m_delegate->cellTouched(*this, *cell, outside || index >= m_count);
    }
}

}  // namespace engine
