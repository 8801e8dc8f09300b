// A list of rows, filled by its owner. Rows that are scrolled out of sight are reused.
//     m_list = create<RowList>(Rect{20, 140, 584, 888}, Size{574, 148});
//     m_list->rows<MailCell>([this](MailCell& row, int index) { row.show(m_mails[index], index); });
//     m_list->touched = [this](int index) { open(m_mails[index]); };
//     addChild(m_list, -1);
//     m_list->show(static_cast<int>(m_mails.size()));
#pragma once

#include <algorithm>
#include <functional>

#include "Classes/ui/Q9_tableView.h"

class RowList : public Layer, public TableDataSource, public TableDelegate {
public:
    RowList(const Rect& place, Size row) : m_place(place), m_row(row) {}

    // Sets the class of the rows. `fill` makes a row show the entry at `index`, also when a row is reused for
    // another entry. A new row is filled before it is added to the list.
    template <class Row, class... Arguments>
    void rows(std::function<void(Row& row, int index)> fill, Arguments... arguments) {
        m_make = [arguments...]() -> Ref<Node> { return create<Row>(arguments...); };
        m_fill = [fill = std::move(fill)](Node& row, int index) { fill(static_cast<Row&>(row), index); };
    }
    std::function<void(int index)> touched;

    // To be called when the entries have been requested: shows a spinner in a list that is still empty, if
    // the answer takes a moment.
    void await();
    // Builds the list anew; the rows slide in.
    void show(int count);
    // Fills the rows in sight again, without scrolling. Pass `count` after an answer: if the rows then look
    // different, the list takes no tap until the player has had time to see them.
    void refresh();
    void refresh(int count);
    // Calls `work` for the rows in sight only; the others are filled when they are scrolled into sight.
    template <class Row>
    void forEachInSight(const std::function<void(Row& row, int index)>& work) {
        visitRows([&work](Node& row, int index) { work(static_cast<Row&>(row), index); });
    }
    // Null before the first `show`.
    Q9_tableView* table() const { return m_table; }
    const Rect& place() const { return m_place; }
    Size rowSize() const { return m_row; }

    int numberOfCells(TableView&) override { return m_count; }
    // At least as wide as the list, so that rows wait out of sight until they slide in.
    Size cellSize(TableView&) override { return {std::max(m_row.width, m_place.width), m_row.height}; }
    Ref<TableCell> cellAt(TableView& table, int index) override;
    void cellTouched(TableView& table, TableCell& cell, bool outOfView) override;
    void tableScrolled(TableView& table) override;

protected:
    // The index of the first row among all entries; greater than 0 from the second page of a list on.
    virtual int firstIndex() const { return 0; }

private:
    void visitRows(const std::function<void(Node& row, int index)>& work);

    const Rect m_place;
    const Size m_row;
    int m_count = 0;
    std::function<Ref<Node>()> m_make;
    std::function<void(Node& row, int index)> m_fill;
    Ref<Q9_tableView> m_table;
    Ref<Node> m_wheel;  // the spinner, until the next `show`
};
