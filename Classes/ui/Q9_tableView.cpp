// The list widget of the game's screens.
#include "Classes/ui/Q9_tableView.h"

#include <algorithm>

#include "engine/action.h"

namespace {

// Adds sliding rows and a scroll bar to a table. `reloadData` places the rows one width to the
// right and slides them in, after which touches are let through; `removeSelf` blocks touches,
// slides the rows out and removes the list. Both rely on `slide`, which reports the end by a
// timer. `scrolled` fits the bar to the offset, and without the bar's picture the list works
// without one.
constexpr float kPointsPerSecond = 3000, kStagger = 0.1f, kBarWidth = 5;

}  // namespace

Q9_tableView::Q9_tableView(TableDataSource* source, Size view) : TableView(source, view) {
    m_scrollBar = NineSlice::fromFile("scrollBar.png", Rect{4, 4, 67, 4}, Rect{0, 0, 75, 12});
    if (!m_scrollBar)
        return;
    m_scrollBar->setPreferredSize({kBarWidth, view.height});
    m_scrollBar->setAnchor({0, 0});
    m_scrollBar->setPosition(view.width - kBarWidth, 0);
    addToView(m_scrollBar, 200, 111);
}

void Q9_tableView::setScrollBarWidth(float width) {
    // Ignores a width of zero or less. The height is left alone, because `scrolled` sets it.
    if (m_scrollBar && width > 0)
        m_scrollBar->setPreferredSize({width, m_scrollBar->preferredSize().height});
}

void Q9_tableView::reloadData() {
    TableView::reloadData();
    // Without a data source the width is 0 and nothing moves, but the timer still runs and lets
    // touches through.
    const float width = dataSource() ? dataSource()->cellSize(*this).width : 0;
    for (const auto& cell : cellsInUse())
        cell->setPositionX(cell->position().x + width);
    slide(-width, [this] { m_canControl = true; });
    if (m_scrollBar)
        m_scrollBar->setVisible(dataSource() && dataSource()->numberOfCells(*this) > 0);
}

void Q9_tableView::removeSelf() {
    m_canControl = false;
    // Without rows there is nothing to slide, so the list goes at once.
    if (cellsInUse().empty())
        return removeFromParent();
    slide(dataSource() ? dataSource()->cellSize(*this).width : 0, [this] { removeFromParent(); });
}

// Slides one row after the other. A timer of the list calls `done`, since the list may be empty.
void Q9_tableView::slide(float distance, std::function<void()> done) {
    const float seconds = std::abs(distance) / kPointsPerSecond;
    float wait = 0;
    for (const auto& cell : cellsInUse()) {
        cell->runAction(sequence({delay(wait), moveBy(seconds, {distance, 0})}));
        wait += kStagger;
    }
    // Four rows over 600 points: the last starts after 0.3 s and moves for 0.2 s, so `done` runs
    // after 0.5 s. For an empty list `wait - kStagger` is negative, hence the lower bound.
    startTimer("slide", {.interval = std::max(0.0f, wait - kStagger) + seconds, .repeats = 0},
               [done = std::move(done)](float) { done(); });
}

void Q9_tableView::scrolled() {
    TableView::scrolled();
    if (!m_scrollBar)
        return;
    // A view of 400 over 1000 points of content gives a bar of 160. `max` keeps the bar from
    // growing longer than the view if the content is shorter.
    const float view = viewSize().height, length = view * view / std::max(scrollSize().height, view);
    // The lower bound avoids a division by zero when the list can't move.
    const float range = std::max(0.01f, largestOffset().y - smallestOffset().y);
    m_scrollBar->setPreferredSize({m_scrollBar->preferredSize().width, length});
    // With offsets from -600 to 0 and a bar of 160 in a view of 400, -600 puts the bar at 240,
    // touching the top, and 0 puts it at the bottom.
    m_scrollBar->setPositionY(-offset().y / range * (view - length));
    m_scrollBar->setOpacity(length < view ? 255 : 0);  // visible only if there is something to scroll
}

bool Q9_tableView::touchBegan(Touch& touch) {
    return m_canControl && TableView::touchBegan(touch);
}
