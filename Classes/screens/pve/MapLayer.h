// The map: each page shows a land, with the places that lead to its stages. Buttons switch between the
// ordinary and the event maps.
#pragma once

#include "Classes/core/names.h"
#include "Classes/ui/Arrows.h"
#include "engine/table_view.h"

// Leaves the stages or the tower for the page that opened them: the map, or the events.
void leaveToMap();

class MapLayer : public Layer, public DesignerOwner, public TableDataSource, public TableDelegate {
public:
    bool init() override;
    void bind(Bindings& file) override;
    // Disables the switch between the kinds of maps, for a map inside another page.
    void disableBtn();

    int numberOfCells(TableView&) override { return static_cast<int>(m_maps.size()); }
    Size cellSize(TableView&) override { return m_page; }
    Ref<TableCell> cellAt(TableView& table, int index) override;
    void cellTouched(TableView&, TableCell&, bool) override {}
    void tableScrolled(TableView& table) override;

private:
    void createTableView();
    void showPage(unsigned page);
    void turnTo(unsigned page);
    void activityCallback();

    int m_mapType = 0;
    std::vector<int> m_maps;  // ids of the open maps
    Size m_page;
    unsigned m_current = 0;
    Ref<TableView> m_table;
    Arrows m_arrows;
    Ref<ControlButton> m_normalBtn, m_activityBtn;
    Ref<TextLabel> m_normalText, m_activityText, m_mapName;
};
