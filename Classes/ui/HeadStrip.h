// A strip of heads above a screen, one of them chosen.
#pragma once

#include <functional>

#include "Classes/core/PlayerState.h"
#include "Classes/core/names.h"
#include "Classes/ui/Arrows.h"
#include "engine/table_view.h"

class HeadStrip : public TableView, public TableDataSource, public TableDelegate {
public:
    explicit HeadStrip(Size view);
    // As wide as five heads and a little more.
    static Size usualSize();

    // Puts what the entry at `index` shows on a fresh head of the layout "top_head_item_ccbi".
    std::function<void(Node& head, int index)> dress;
    std::function<void(int index)> chosen;
    // A card's picture and level.
    static void dressAsCard(Node& head, const CardData& card);
    static void dressWith(Node& head, const Ref<Node>& picture, const std::string& text);

    // These bring heads into sight, where there are more.
    void setArrows(const Ref<Sprite>& left, const Ref<Sprite>& right);

    // The chosen head comes to the left edge, as far as the strip reaches.
    void show(int count, int choice);
    // Where it was left, if the chosen head is in sight there.
    void returnTo(Point offset);
    // The strip stays where it is.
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
