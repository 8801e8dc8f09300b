// A list in pages.
#include "Classes/ui/PagedList.h"

#include <cmath>

#include "Classes/core/NodeHelpers.h"
#include "engine/base/text_format.h"
#include "engine/touch.h"

namespace {

// Splits a long list into pages and lets the base class show only the rows of the current one.
// `show`, `refresh` and `turn` settle the page number and then update the signs and the rows. The
// touch methods share `m_finger` and `m_swipe`, and each touch that was accepted must end in
// `settle`, which makes the list ready for the next one.
Size rowPictureSize() {
    const auto row = create_sprite("t_png");
    return row ? row->contentSize() : Size{};
}

Rect viewOf(Point place, Size room, float rows) {
    const Size row = rowPictureSize();
    return {place, Size{row.width + room.width, rows * row.height + room.height}};
}

}  // namespace

PagedList::PagedList(unsigned& page, Point place, Size room, float rowsInSight)
    : RowList(viewOf(place, room, rowsInSight), rowPictureSize()), m_page(page) {
    listenToTouches(-1, false);
}

void PagedList::setSigns(Signs signs) {
    m_signs = std::move(signs);
    m_signs.arrows.turn(*this, [this](int step) { turn(step); });
}

void PagedList::show(int count, GonePage gone) {
    m_total = count;
    // Without this, `showPage` would limit a page that is gone to the last one.
    if (gone == GonePage::first && m_page > pages())
        m_page = 1;
    showPage();
    m_signs.arrows.blink();
}

void PagedList::showPage() {
    // `m_page` is a reference, so the limited number also reaches the owner's stored value. With
    // 23 entries there are 3 pages, and page 5 becomes 3.
    m_page = std::clamp(m_page, 1u, pages());
    showSigns();
    RowList::show(rowsOnPage());
}

void PagedList::showSigns() {
    m_signs.arrows.show(pages() > 1, pages() > 1);
    m_signs.empty->setVisible(m_total == 0);
    write(m_signs.page, formatText("%d/%d", m_page, pages()));
}

void PagedList::refresh(int count, GonePage gone) {
    m_total = count;
    // A full `show` is needed if there is no table yet or the current page is gone; otherwise the
    // rows are updated in place.
    if (!table() || m_page > pages())
        return show(count, gone);
    showSigns();
    RowList::refresh(rowsOnPage());
}

int PagedList::rowsOnPage() const {
    // With 23 entries, page 1 has 10 rows and page 3 has 23 - 20 = 3.
    return std::clamp(m_total - firstIndex(), 0, kRowsPerPage);
}

// --- the swipe: the first movement decides whether the finger scrolls or turns the page

bool PagedList::isHit(const Touch& touch) const {
    return place().contains(touch.point(*this));
}

bool PagedList::touchBegan(Touch& touch) {
    // While one finger is followed, a second one is refused.
    if (m_finger >= 0 || !table() || !isVisibleWithAncestors() || !isHit(touch))
        return false;
    m_finger = touch.finger();
    m_swipe = Swipe::unknown;
    return true;
}

void PagedList::touchMoved(Touch& touch) {
    const Point way = touch.point(*this) - touch.start(*this);
    // Decided once per touch. Equal distances count as no swipe.
    if (m_swipe == Swipe::unknown)
        m_swipe = std::abs(way.x) > std::abs(way.y) ? Swipe::sideways : Swipe::no;
    if (m_swipe != Swipe::sideways)
        return;
    // The table must not scroll while it is dragged sideways; `settle` turns its touches on again.
    table()->setTouchEnabled(false);
    table()->setPositionX(table()->position().x + touch.point(*this).x - touch.previous(*this).x);
}

void PagedList::touchEnded(Touch& touch) {
    const float way = touch.point(*this).x - touch.start(*this).x;
    // The finger must travel more than an eighth of the row's width: over 50 for a row of 400.
    const bool isSwiped = m_swipe == Swipe::sideways && std::abs(std::trunc(way)) > rowSize().width / 8;
    // The table goes back to its place before `turn` fills it with the new page. A swipe to the
    // right leads to the page before.
    settle();
    if (isSwiped)
        turn(way > 0 ? -1 : 1);
}

// After the last page comes the first, and the other way round.
void PagedList::turn(int step) {
    const unsigned last = pages();
    m_page = step < 0 ? (m_page > 1 ? m_page - 1 : last) : (m_page < last ? m_page + 1 : 1);
    showPage();
}

void PagedList::touchCancelled(Touch&) {
    settle();
}

// Ends both a finished and a cancelled touch. If `m_finger` kept its number, `touchBegan` would
// refuse all later touches.
void PagedList::settle() {
    m_finger = -1;
    table()->setTouchEnabled(true);
    table()->setPosition(place().corner());
}
