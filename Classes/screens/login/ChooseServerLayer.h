// The page of game servers. A tap chooses one and leads back to the title.
#pragma once

#include "Classes/core/names.h"
#include "Classes/screens/login/ServerListConfig.h"
#include "engine/designer.h"
#include "engine/sprite.h"
#include "engine/table_view.h"

class ChooseServerLayer : public Layer, public DesignerOwner, public TableDataSource, public TableDelegate {
public:
    ChooseServerLayer() : m_servers(ServerListConfig::GetInstance()->servers()) {}
    bool init() override;
    void bind(Bindings& file) override;

    // --- TableDataSource, TableDelegate
    int numberOfCells(TableView&) override { return static_cast<int>(m_servers.size()); }
    Size cellSize(TableView&) override { return kRow; }
    Ref<TableCell> cellAt(TableView& table, int index) override;
    void cellTouched(TableView& table, TableCell& cell, bool outOfView) override;
    // A tap beside the list goes back without a choice.
    bool touchBegan(Touch&) override { return isVisible(); }
    void touchEnded(Touch& touch) override;

private:
    static constexpr Size kRow{290, 70}, kList{290, 280};
    Rect listPlace() const;

    std::vector<S_ServerConfig> m_servers;
    Ref<Sprite> m_background, m_mask;
};
