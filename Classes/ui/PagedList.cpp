// A list in pages.
#include "Classes/ui/PagedList.h"

#include <cmath>

#include "Classes/core/NodeHelpers.h"
#include "Classes/core/Sounds.h"
#include "Classes/ui/Effects.h"
#include "engine/base/text_format.h"
#include "engine/touch.h"

namespace {

constexpr float kAir = 20;  // around an arrow, for broad fingers

Size rowPictureSize() {
    const auto row = create_sprite("t_png");
    return row ? row->contentSize() : Size{};
}

Rect viewOf(Point place, Size room, float rows) {
    const Size row = rowPictureSize();
    return {place, Size{row.width + room.width, rows * row.height + room.height}};
}

const Sprite* arrowAt(const PagedList::Signs& signs, Point place) {
    for (const auto& arrow : {signs.left, signs.right}) {
        if (!arrow || !arrow->isOnStage() || !arrow->isVisibleWithAncestors())
            continue;
        const Rect box = arrow->boundingBox();
        if (Rect{box.x - kAir, box.y - kAir, box.width + 2 * kAir, box.height + 2 * kAir}.contains(
                arrow->parent()->fromWorld(place)))
            return arrow.get();
    }
    return nullptr;
}

}  // namespace

PagedList::PagedList(unsigned& page, Point place, Size room, float rowsInSight)
    : RowList(viewOf(place, room, rowsInSight), rowPictureSize()), m_page(page) {
    listenToTouches(-1, false);
}

void PagedList::show(int count, GonePage gone) {
    m_total = count;
    if (gone == GonePage::first && m_page > pages())
        m_page = 1;
    for (const auto& arrow : {m_signs.left, m_signs.right})
        if (arrow) {
            arrow->stopAllActions();
            arrow->setVisible(pages() > 1);
            arrow->runAction(blinking());
        }
    if (m_signs.empty)
        m_signs.empty->setVisible(count == 0);
    showPage();
}

void PagedList::showPage() {
    m_page = std::clamp(m_page, 1u, pages());
    write(m_signs.page, formatText("%d/%d", m_page, pages()));
    RowList::show(rowsOnPage());
}

void PagedList::refresh(int count) {
    const unsigned before = pages();
    const bool wasEmpty = std::exchange(m_total, count) == 0;
    if (!table() || pages() != before || wasEmpty != (count == 0))
        return show(count);
    RowList::refresh(rowsOnPage());
}

int PagedList::rowsOnPage() const {
    return std::clamp(m_total - firstIndex(), 0, kRowsPerPage);
}

// --- the swipe: the first movement tells whether the finger scrolls or turns the page

bool PagedList::touchBegan(Touch& touch) {
    if (m_finger >= 0 || !table() || !isVisibleWithAncestors())
        return false;
    const bool isOnList = place().contains(touch.point(*this));
    if (!isOnList && !arrowAt(m_signs, touch.point()))
        return false;
    m_finger = touch.finger();
    m_swipe = isOnList ? Swipe::unknown : Swipe::no;
    return true;
}

void PagedList::touchMoved(Touch& touch) {
    const Point way = touch.point(*this) - touch.start(*this);
    if (m_swipe == Swipe::unknown && touch.hasMoved())
        m_swipe = std::abs(way.x) > std::abs(way.y) ? Swipe::sideways : Swipe::no;
    if (m_swipe != Swipe::sideways)
        return;
    table()->setTouchEnabled(false);
    table()->setPosition(place().corner() + Point{way.x, 0});
}

void PagedList::touchEnded(Touch& touch) {
    const float way = table()->position().x - place().x;
    const bool isSwiped = m_swipe == Swipe::sideways && std::abs(std::trunc(way)) > rowSize().width / 8;
    const Sprite* const arrow =
        m_swipe == Swipe::no && !touch.hasMoved() ? arrowAt(m_signs, touch.start()) : nullptr;
    settle();
    if (!isSwiped && !arrow)
        return;
    if (arrow)
        playClick();
    const bool goesBack = arrow ? arrow == m_signs.left.get() : way > 0;
    const unsigned last = pages();
    m_page = goesBack ? (m_page > 1 ? m_page - 1 : last) : (m_page < last ? m_page + 1 : 1);
    showPage();
}

void PagedList::touchCancelled(Touch&) {
    settle();
}

void PagedList::settle() {
    m_finger = -1;
    table()->setTouchEnabled(true);
    table()->setPosition(place().corner());
}
