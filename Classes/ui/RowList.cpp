// A list of rows.
#include "Classes/ui/RowList.h"

#include "Classes/core/NodeHelpers.h"
#include "Classes/core/Sounds.h"
#include "engine/action.h"

namespace {

constexpr int kRowTag = 100;

}  // namespace

void RowList::await() {
    if (m_count > 0 || m_wheel)
        return;
    m_wheel = create_sprite("Progress_png");
    if (!m_wheel)
        return;
    m_wheel->setPosition(contentSize().width / 2, m_place.centre().y);
    m_wheel->setOpacity(0);
    m_wheel->runAction(sequence({delay(1), fadeIn(0.3f)}));
    m_wheel->runAction(forever(rotateBy(1, 360)));
    addChild(m_wheel);
}

void RowList::show(int count) {
    m_count = count;
    if (m_wheel)
        std::exchange(m_wheel, nullptr)->removeFromParent();
    if (m_table)
        m_table->removeFromParent();
    m_table = create<Q9_tableView>(this, m_place.size());
    m_table->setDirection(ScrollDirection::vertical);
    m_table->setPosition(m_place.corner());
    m_table->setDelegate(this);
    addChild(m_table, -1);
    m_table->reloadData();
}

void RowList::refresh() {
    if (m_fill)
        visitRows(m_fill);
}

void RowList::refresh(int count) {
    if (!m_table)
        return show(count);
    m_count = count;
    m_table->TableView::reloadData();
}

void RowList::visitRows(const std::function<void(Node& row, int index)>& work) {
    if (!m_table)
        return;
    const std::vector<Ref<TableCell>> cells = m_table->cellsInUse();  // the work may change the list
    for (const auto& cell : cells)
        if (Node* const row = cell->childByTag(kRowTag))
            work(*row, firstIndex() + cell->index());
}

Ref<TableCell> RowList::cellAt(TableView& table, int index) {
    auto cell = table.freeCell();
    if (!cell)
        cell = create<TableCell>();
    Ref<Node> row = cell->childByTag(kRowTag);
    const bool isNew = !row;
    if (isNew && m_make)
        row = m_make();
    if (!row)
        return cell;
    m_fill(*row, firstIndex() + index);
    if (isNew)
        cell->addChild(row, 1, kRowTag);
    return cell;
}

void RowList::cellTouched(TableView&, TableCell& cell, bool outOfView) {
    const Node* const row = cell.childByTag(kRowTag);
    if (outOfView || (row && !row->isVisible()))  // nobody picks what he can't see
        return;
    playClick();
    if (touched)
        touched(firstIndex() + cell.index());
}
