// Pages side by side.
#include "Classes/ui/PageBook.h"

#include <algorithm>
#include <cmath>

// Shows one page per table cell, each as large as the view, and is its own data source and
// delegate. `show` and scrolling both set the current page and report it through `pageChanged` to
// the arrows and to `turned`; `make` must be set before `show`, or the cells stay empty.
PageBook::PageBook(Size page) : TableView(nullptr, page) {
    setDirection(ScrollDirection::horizontal);
    setPageWidth(page.width);
    setBounces(false);
    setDataSource(this);
    setDelegate(this);
}

void PageBook::show(int pages, int page) {
    m_pages = pages;
    reloadData();
    setOffset(withinBounds({-viewSize().width * static_cast<float>(page), 0}));
    m_page = std::clamp(page, 0, std::max(0, pages - 1));
    pageChanged();
}

void PageBook::setArrows(const Arrows& arrows) {
    m_arrows = arrows;
    m_arrows.turn(*this, [this](int step) { turn(step); });
    m_arrows.blink();
}

void PageBook::pageChanged() {
    m_arrows.show(m_page > 0, m_page + 1 < m_pages);
    if (turned)
        turned(m_page);
}

void PageBook::turn(int pages) {
    constexpr float kSeconds = 0.3f;
    const float width = viewSize().width;
    // Counts from the scroll's goal, rounded to a whole page: with pages 640 wide, a goal of -640
    // and one page forward give -1280.
    setOffset({std::round(goal().x / width) * width - width * static_cast<float>(pages), 0}, kSeconds);
}

Ref<TableCell> PageBook::cellAt(TableView&, int index) {
    auto cell = freeCell();
    if (!cell)
        cell = create<TableCell>();
    // A reused cell still holds its former page.
    cell->removeAllChildren();
    if (const auto page = make ? make(index) : nullptr)
        cell->addChild(page);
    return cell;
}

void PageBook::tableScrolled(TableView&) {
    const float width = viewSize().width;
    // The page under the middle of the view counts: 640 wide at offset -400 gives 720 / 640, so
    // page 1.
    const int page =
        std::clamp(static_cast<int>((width / 2 - offset().x) / width), 0, std::max(0, m_pages - 1));
    if (std::exchange(m_page, page) != page)
        pageChanged();
}
