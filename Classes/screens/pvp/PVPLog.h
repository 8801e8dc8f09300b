// The arena's war reports: the player's latest battles, and which defeats can still be avenged.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/net/records/PvpMessages.h"
#include "Classes/ui/HeadPlace.h"
#include "Classes/ui/ListRow.h"
#include "Classes/ui/RowList.h"

// Declares the page of war reports and its rows. PVPLogItem writes one report into a row's layout,
// while PVPLogLayer owns the reports, lets its list fill such rows from them and reacts to the
// clicks that come back with a row's index.
class PVPLogItem : public ListRow {
public:
    explicit PVPLogItem(const Buttons& buttons) : ListRow("combat_logs_item_ccbi", buttons) {}
    void show(const PvpWarReportData& report, int index);

private:
    HeadPlace m_leader;
};

class PVPLogLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;
    void OnAckPVPReportCallback(AckPvpWarReport& reply) override;

private:
    void avenge(std::uint32_t index);

    // The last answer of the server; both the rows and avenge() address it by index.
    std::vector<PvpWarReportData> m_reports;
    Ref<RowList> m_list;
    Ref<Label> m_empty;
};
