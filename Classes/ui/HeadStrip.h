// A strip of heads at the top of a screen, one of which is chosen.
#pragma once

#include <functional>

#include "Classes/core/PlayerState.h"
#include "Classes/core/names.h"
#include "Classes/ui/Arrows.h"
#include "engine/table_view.h"

class HeadStrip : public TableView, public TableDataSource, public TableDelegate {
public:
    explicit HeadStrip(Size view);
    // The size of a view that shows five heads and a little more.
    static Size usualSize();

    // Fills a new head, of the layout "top_head_item_ccbi", with the entry at `index`.
    std::function<void(Node& head, int index)> dress;
    std::function<void(int index)> chosen;
    // Shows a card's picture and level on a head.
    static void dressAsCard(Node& head, const CardData& card);
    static void dressWith(Node& head, const Ref<Node>& picture, const std::string& text);

    // The arrows scroll the strip; each is shown while there are more heads on its side.
    void setArrows(const Arrows& arrows);

    // Shows the heads, and scrolls the chosen one towards the left edge, as far as the strip allows.
    void show(int count, int choice);
    // Restores a scroll position, unless the chosen head would be out of sight.
    void returnTo(Point offset);
    // Updates the heads without scrolling.
    void refresh(int count, int choice);
    int choice() const { return m_choice; }

    int numberOfCells(TableView&) override { return m_count; }
    Size cellSize(TableView&) override;
    Ref<TableCell> cellAt(TableView& table, int index) override;
    void cellTouched(TableView& table, TableCell& cell, bool outOfView) override;
    void tableScrolled(TableView&) override { showArrows(); }

private:
    void mark(TableCell& cell);
    void showArrows();

    int m_count = 0, m_choice = -1;
    Ref<Sprite> m_frame;
    Arrows m_arrows;
};
