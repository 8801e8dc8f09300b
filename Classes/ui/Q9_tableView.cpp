// The list of the game's screens.
#include "Classes/ui/Q9_tableView.h"

#include <algorithm>

#include "engine/action.h"

namespace {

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
    if (m_scrollBar && width > 0)
        m_scrollBar->setPreferredSize({width, m_scrollBar->preferredSize().height});
}

void Q9_tableView::reloadData() {
    TableView::reloadData();
    const float width = dataSource() ? dataSource()->cellSize(*this).width : 0;
    for (const auto& cell : cellsInUse())
        cell->setPositionX(cell->position().x + width);
    slide(-width, [this] { m_canControl = true; });
    if (m_scrollBar)
        m_scrollBar->setVisible(dataSource() && dataSource()->numberOfCells(*this) > 0);
}

void Q9_tableView::removeSelf() {
    m_canControl = false;
    if (cellsInUse().empty())
        return removeFromParent();
    slide(dataSource() ? dataSource()->cellSize(*this).width : 0, [this] { removeFromParent(); });
}

// One row after the other; the last one says when all are there.
void Q9_tableView::slide(float distance, std::function<void()> last) {
    const auto& cells = cellsInUse();
    for (std::size_t i = 0; i < cells.size(); ++i) {
        std::vector<Ref<Action>> steps = {delay(static_cast<float>(i) * kStagger),
                                          moveBy(std::abs(distance) / kPointsPerSecond, {distance, 0})};
        if (i + 1 == cells.size())
            steps.push_back(call(last));
        cells[i]->runAction(sequence(steps));
    }
}

void Q9_tableView::scrolled() {
    TableView::scrolled();
    if (!m_scrollBar)
        return;
    const float view = viewSize().height, length = view * view / std::max(scrollSize().height, view);
    const float range = std::max(0.01f, largestOffset().y - smallestOffset().y);
    m_scrollBar->setPreferredSize({m_scrollBar->preferredSize().width, length});
    m_scrollBar->setPositionY(-offset().y / range * (view - length));
}

bool Q9_tableView::touchBegan(Touch& touch) {
    return m_canControl && TableView::touchBegan(touch);
}
