// Pages side by side, of which one is in sight. A drag turns them.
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
    std::function<void(int page)> turned;  // also when a book is opened
    // A tap on them turns the page too. They blink while there is a page to turn to.
    void setArrows(const Arrows& arrows);

    // Opens it on a page, or on the last one when it isn't that long.
    void show(int pages, int page = 0);
    void turn(int pages);                // on or back, as a drag does
    int page() const { return m_page; }  // counts from 0
    int pages() const { return m_pages; }

    int numberOfCells(TableView&) override { return m_pages; }
    Size cellSize(TableView&) override { return viewSize(); }
    Ref<TableCell> cellAt(TableView& table, int index) override;
    void cellTouched(TableView&, TableCell&, bool) override {}
    void tableScrolled(TableView& table) override;

private:
    void tell();

    int m_pages = 0, m_page = 0;
    Arrows m_arrows;
};
