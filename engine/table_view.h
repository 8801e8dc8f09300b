// A list of cells of the same size. Only cells in view are built; cells that scroll out of view are reused.
#pragma once

#include <functional>
#include <vector>

#include "engine/scroll_view.h"
#include "engine/touch.h"

namespace engine {

class TableView;

// A cell gets its place and index before it enters the stage. Its children may lie outside of the cell.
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
    // Returns `table.freeCell()` with new contents, or a new cell if that is null. Null leaves a gap.
    virtual Ref<TableCell> cellAt(TableView& table, int index) = 0;
};

struct TableDelegate {
    virtual ~TableDelegate() = default;
    // `outOfView`: the tap was outside of the view, or past the last cell, which is then passed as `cell`.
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

    // Asks for the cells in view again. The first load scrolls to row 0 unless an offset was set before;
    // later loads keep the distance from row 0 if the list is still long enough.
    virtual void reloadData();
    // Adapts the list to a new number of cells, and calls `fill` for each cell that stays in view.
    void refresh(const std::function<void(TableCell& cell)>& fill);
    // A hash of everything visible in the cells in view.
    std::size_t lookOfCells() const;
    // To be called when the cells show something else than before: taps that have begun, and those of the
    // next moment, were meant for the old cells and do nothing.
    void dropTaps();
    // The part of `reloadData` that asks for the cells' number and size and adapts the content's size.
    void updateContentSize();

    Ref<TableCell> freeCell();
    TableCell* cellAtIndex(int index) const;  // null if the cell isn't in view
    const std::vector<Ref<TableCell>>& cellsInUse() const { return m_cells; }  // sorted by index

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
    int indexAt(const Touch& touch) const;
    void tap(const Touch& touch);

    Weak<TableDataSource> m_source;
    Weak<TableDelegate> m_delegate;
    FillOrder m_order = FillOrder::topDown;
    std::vector<Ref<TableCell>> m_cells, m_free;
    Size m_cellSize;
    int m_count = 0;
    // Counts changes of the cells, so that `showCells` notices changes made by its own callbacks.
    int m_build = 0;
    bool m_loaded = false, m_offsetSet = false;
};

}  // namespace engine
