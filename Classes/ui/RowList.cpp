// A list of rows, filled by its owner.
#include "Classes/ui/RowList.h"

#include "Classes/core/NodeHelpers.h"
#include "Classes/core/Replies.h"
#include "Classes/core/Sounds.h"
#include "Classes/core/hooks/UiHooks.h"
#include "Classes/core/state/Stay.h"
#include "engine/action.h"
#include "share/include/LocaleConfig.h"

namespace {

constexpr int kRowTag = 100;

// The spinner of a list whose entries are awaited. The list's next `show` or a refusal removes it.
class Wheel : public Node, public IEventObserver {
public:
    bool init() override {
        if (const auto picture = create_sprite("Progress_png")) {
            picture->setOpacity(0);
            picture->runAction(sequence({delay(1), fadeIn(0.3f)}));
            picture->runAction(forever(rotateBy(1, 360)));
            addChild(picture);
        }
        hearReplies(*this);
        return true;
    }
    void OnQuestErrorCallback(ErrorNo&) override {
        removeFromParent();
        ShowLightweightNotification(LocalizedText("unknow_error"));
    }
};

// How far each list of a page is scrolled, by the list's corner and the index of its first entry. `whenLeft`
// has the scroll positions that "back" restores.
using Scrolled = std::map<std::tuple<float, float, int>, float>;
Scrolled scrolled, whenLeft;

[[maybe_unused]] const bool isKept =
    keepWithPlaces([] { return std::function([left = scrolled] { whenLeft = left; }); }) &&
    detail::forgetWithStay([] {
        scrolled.clear();
        whenLeft.clear();
    });

Scrolled::key_type keyOf(const RowList& list, int firstIndex) {
    return {list.place().x, list.place().y, firstIndex};
}

}  // namespace

void RowList::await() {
    if (m_count > 0 || (m_wheel && m_wheel->parent()))
        return;
    m_wheel = create<Wheel>();
    m_wheel->setPosition(contentSize().width / 2, m_place.centre().y);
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
    if (const auto left = count > 0 ? whenLeft.extract(keyOf(*this, firstIndex())) : Scrolled::node_type()) {
        m_table->TableView::reloadData();
        m_table->setOffset(m_table->withinBounds(m_table->smallestOffset() + Point{0, left.mapped()}));
    }
    m_table->reloadData();
}

void RowList::tableScrolled(TableView& table) {
    scrolled[keyOf(*this, firstIndex())] = table.offset().y - table.smallestOffset().y;
}

void RowList::refresh() {
    if (m_table)
        m_table->refresh([this](TableCell& cell) {
            if (Node* const row = cell.childByTag(kRowTag))
                m_fill(*row, firstIndex() + cell.index());
        });
}

void RowList::refresh(int count) {
    if (!m_table || m_count == 0)  // no scroll position to keep
        return show(count);
    m_count = count;
    const std::size_t before = m_table->lookOfCells();
    refresh();
    if (m_table->lookOfCells() != before)
        m_table->dropTaps();
}

void RowList::visitRows(const std::function<void(Node& row, int index)>& work) {
    if (!m_table)
        return;
    const std::vector<Ref<TableCell>> cells = m_table->cellsInUse();  // a copy: `work` may change the list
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
    if (!touched || outOfView || (row && !row->isVisible()))  // an invisible row can't be picked
        return;
    playClick();
    touched(firstIndex() + cell.index());
}
