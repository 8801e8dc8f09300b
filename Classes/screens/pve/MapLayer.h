// The map: one land a page, and on it the places whose stages can be fought. Lands of the road and event maps
// take turns.
#pragma once

#include "Classes/core/names.h"
#include "Classes/ui/Arrows.h"
#include "engine/table_view.h"

// Back from where one fights: to the map, or to the events, which show one too.
void leaveToMap();

class MapLayer : public Layer, public DesignerOwner, public TableDataSource, public TableDelegate {
public:
    bool init() override;
    void bind(Bindings& file) override;
    // Inside another page, which stays with its kind of maps.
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
    std::vector<int> m_maps;  // the open ones
    Size m_page;
    unsigned m_current = 0;
    Ref<TableView> m_table;
    Arrows m_arrows;
    Ref<ControlButton> m_normalBtn, m_activityBtn;
    Ref<TextLabel> m_normalText, m_activityText, m_mapName;
};
