// A list in pages.
#include "Classes/ui/PagedList.h"

#include <cmath>

#include "Classes/core/NodeHelpers.h"
#include "Classes/core/Sounds.h"
#include "Classes/ui/Effects.h"
#include "engine/base/text_format.h"
#include "engine/touch.h"

namespace {

constexpr int kRowTag = 100;

}  // namespace

PagedList::PagedList(unsigned& page, Point place, Size room) : m_page(page), m_place(place) {
    if (const auto row = create_sprite("t_png"))
        m_row = row->contentSize();
    m_view = {m_row.width + room.width, 4 * m_row.height + room.height};
    listenToTouches(-1, false);
}

void PagedList::setSigns(const Ref<TextLabel>& page, const Ref<Sprite>& left, const Ref<Sprite>& right) {
    m_pageLabel = page;
    m_left = left;
    m_right = right;
}

void PagedList::show(int count) {
    m_count = count;
    for (const auto& arrow : {m_left, m_right})
        if (arrow) {
            arrow->stopAllActions();
            arrow->setVisible(pages() > 1);
            arrow->runAction(blinking());
        }
    build();
}

void PagedList::build() {
    m_page = std::clamp(m_page, 1u, pages());
    write(m_pageLabel, formatText("%d/%d", m_page, pages()));
    if (m_table)
        m_table->removeFromParent();
    m_table = create<Q9_tableView>(this, m_view);
    m_table->setDirection(ScrollDirection::vertical);
    m_table->setPosition(m_place);
    m_table->setDelegate(this);
    addChild(m_table, -1);
    m_table->reloadData();
}

int PagedList::numberOfCells(TableView&) {
    return std::clamp(m_count - first(), 0, kRowsPerPage);
}

Ref<TableCell> PagedList::cellAt(TableView& table, int index) {
    auto cell = table.freeCell();
    if (!cell)
        cell = create<TableCell>();
    Node* const used = cell->childByTag(kRowTag);
    const Ref<Node> row = makeRow ? makeRow(used, first() + index) : nullptr;
    if (row != used) {
        cell->removeAllChildren();
        if (row)
            cell->addChild(row, 1, kRowTag);
    }
    return cell;
}

void PagedList::cellTouched(TableView&, TableCell& cell, bool outOfView) {
    Node* const row = cell.childByTag(kRowTag);
    if (outOfView || !row)
        return;
    playClick();
    if (touched)
        touched(*row, first() + cell.index());
}

// --- the swipe: the first movement tells whether the finger scrolls or turns the page

bool PagedList::touchBegan(Touch& touch) {
    if (m_finger >= 0 || !m_table || !isVisibleWithAncestors() ||
        !Rect(m_place, m_view).contains(touch.point(*this)))
        return false;
    m_finger = touch.finger();
    m_swipe = Swipe::unknown;
    return true;
}

void PagedList::touchMoved(Touch& touch) {
    const Point way = touch.point(*this) - touch.start(*this);
    if (m_swipe == Swipe::unknown && touch.hasMoved())
        m_swipe = std::abs(way.x) > std::abs(way.y) ? Swipe::sideways : Swipe::no;
    if (m_swipe != Swipe::sideways)
        return;
    m_table->setTouchEnabled(false);
    m_table->setPosition(m_place + Point{way.x, 0});
}

void PagedList::touchEnded(Touch&) {
    const float way = m_table->position().x - m_place.x;
    const bool turns = m_swipe == Swipe::sideways && std::abs(std::trunc(way)) > m_row.width / 8;
    settle();
    if (!turns)
        return;
    const unsigned last = pages();
    m_page = way > 0 ? (m_page > 1 ? m_page - 1 : last) : (m_page < last ? m_page + 1 : 1);
    build();
}

void PagedList::touchCancelled(Touch&) {
    settle();
}

void PagedList::settle() {
    m_finger = -1;
    m_table->setTouchEnabled(true);
    m_table->setPosition(m_place);
}
