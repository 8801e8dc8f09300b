// A list of cells of one size. Only those in sight exist; what scrolls away is used again.
#pragma once

#include <vector>

#include "engine/scroll_view.h"

namespace engine {

class TableView;

// A row. Its children may stand outside it. Before it enters the stage it has its place and its index.
class TableCell : public Node {
public:
    int index() const { return m_index; }

private:
    friend class TableView;
    int m_index = -1;
};

struct TableDataSource {
    virtual ~TableDataSource() = default;
    virtual int numberOfCells(TableView& table) = 0;
    virtual Size cellSize(TableView& table) = 0;
    // `table.freeCell()` gives one that may be used again, or null; null leaves a gap.
    virtual Ref<TableCell> cellAt(TableView& table, int index) = 0;
};

struct TableDelegate {
    virtual ~TableDelegate() = default;
    // `outOfView`: past the last row, or with the finger outside the view; such taps mean nothing.
    virtual void cellTouched(TableView& table, TableCell& cell, bool outOfView) = 0;
    virtual void tableScrolled(TableView&) {}
};

enum class FillOrder { topDown, bottomUp };

class TableView : public ScrollView {
public:
    TableView(TableDataSource* source, Size view, Node* content = nullptr);

    void setDataSource(TableDataSource* source) { m_source = source; }
    TableDataSource* dataSource() const { return m_source; }
    void setDelegate(TableDelegate* delegate) { m_delegate = delegate; }
    TableDelegate* delegate() const { return m_delegate; }
    void setFillOrder(FillOrder order) { m_order = order; }

    // Asks for everything anew; the cells in sight are on stage when it returns. The first load shows row 0
    // unless an offset was set before; later ones keep the offset, counted from the top.
    virtual void reloadData();
    // Count and size anew, without building cells: what was at the top stays there.
    void updateContentSize();
    void refreshCell(int index);

    Ref<TableCell> freeCell();
    TableCell* cellAtIndex(int index) const;                                   // null when it is not built
    const std::vector<Ref<TableCell>>& cellsInUse() const { return m_cells; }  // by index

    void setOffset(Point offset) override;
    using ScrollView::setOffset;
    Point smallestOffset() const override;
    void touchEnded(Touch& touch) override;

protected:
    void scrolled() override;

private:
    bool isHorizontal() const { return direction() == ScrollDirection::horizontal; }
    Point placeOf(int index) const;
    std::pair<int, int> indexesInSight() const;  // first, and one past the last
    void showCells();
    void putAway(std::size_t position);
    void tap(Touch& touch);

    Weak<TableDataSource> m_source;
    Weak<TableDelegate> m_delegate;
    FillOrder m_order = FillOrder::topDown;
    std::vector<Ref<TableCell>> m_cells, m_free;
    Size m_cellSize;
    int m_count = 0;
    int m_build =
        0;  // grows with every change of the cells, so that a build notices one inside its callbacks
    bool m_loaded = false, m_offsetSet = false;
};

}  // namespace engine
