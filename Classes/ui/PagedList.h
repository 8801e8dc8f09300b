// A list in pages of ten rows. A sideways swipe over it turns the page, from the last one to the first and
// back; arrows blink while there is more than one.
#pragma once

#include <functional>

#include "Classes/ui/Q9_tableView.h"
#include "engine/label.h"
#include "engine/sprite.h"

class PagedList : public Layer, public TableDataSource, public TableDelegate {
public:
    static constexpr int kRowsPerPage = 10;
    // `page` counts from 1 and outlives the list, so that a screen opens where it was left. `place` is the
    // list's, with room around its rows, which are as large as the picture "t_png".
    PagedList(unsigned& page, Point place, Size room);

    // Fills a row for the entry at `index`; `used` is a row that may be filled again, or null.
    std::function<Ref<Node>(Node* used, int index)> makeRow;
    std::function<void(Node& row, int index)> touched;
    void setSigns(const Ref<TextLabel>& page, const Ref<Sprite>& left, const Ref<Sprite>& right);
    // Shows the page again, or the last one when the list has become shorter.
    void show(int count);

    unsigned pages() const {
        return static_cast<unsigned>(std::max(1, (m_count + kRowsPerPage - 1) / kRowsPerPage));
    }
    Q9_tableView* table() const { return m_table; }

    // --- the rows
    int numberOfCells(TableView&) override;
    Size cellSize(TableView&) override { return {m_view.width, m_row.height}; }
    Ref<TableCell> cellAt(TableView& table, int index) override;
    void cellTouched(TableView& table, TableCell& cell, bool outOfView) override;

    // --- the swipe
    bool touchBegan(Touch& touch) override;
    void touchMoved(Touch& touch) override;
    void touchEnded(Touch& touch) override;
    void touchCancelled(Touch& touch) override;

private:
    enum class Swipe { unknown, sideways, no };
    int first() const { return static_cast<int>(m_page - 1) * kRowsPerPage; }
    void build();
    void settle();

    unsigned& m_page;
    const Point m_place;
    Size m_row, m_view;
    int m_count = 0;
    Ref<Q9_tableView> m_table;
    Ref<TextLabel> m_pageLabel;
    Ref<Sprite> m_left, m_right;
    int m_finger = -1;
    Swipe m_swipe = Swipe::unknown;
};
