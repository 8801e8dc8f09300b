// Pages side by side, one of which is in sight. Dragging turns them.
//     m_book = create<PageBook>(Size{640, 740});
//     m_book->make = [this](int page) { return create<SignCardCell>(cardsOn(page)); };
//     m_book->turned = [this](int page) { write(m_number, formatText("%d", page + 1)); };
//     m_book->show(12);
#pragma once

#include <functional>

#include "Classes/core/names.h"
#include "Classes/ui/Arrows.h"
#include "engine/table_view.h"

class PageBook : public TableView, public TableDataSource, public TableDelegate {
public:
    explicit PageBook(Size page);

    std::function<Ref<Node>(int page)> make;
    std::function<void(int page)> turned;  // also called by `show`
    // A tap on an arrow turns the page too. The arrows blink; an arrow without a page on its side is hidden.
    void setArrows(const Arrows& arrows);

    // Opens the book at a page, or at its last page if it has fewer pages.
    void show(int pages, int page = 0);
    void turn(int pages);                // forward, or back if negative; animated
    int page() const { return m_page; }  // counts from 0
    int pages() const { return m_pages; }

    int numberOfCells(TableView&) override { return m_pages; }
    Size cellSize(TableView&) override { return viewSize(); }
    Ref<TableCell> cellAt(TableView& table, int index) override;
    void cellTouched(TableView&, TableCell&, bool) override {}
    void tableScrolled(TableView& table) override;

private:
    void pageChanged();

    int m_pages = 0, m_page = 0;
    Arrows m_arrows;
};
