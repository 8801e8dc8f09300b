// The page "explorers nearby": the player shakes his phone, and two doors open on a list of players and
// sites, which are stages.
#pragma once

#include "Classes/core/state/Stay.h"
#include "Classes/net/IEventObserver.h"
#include "Classes/net/records/PvpMessages.h"
#include "Classes/ui/HeadPlace.h"
#include "Classes/ui/ListRow.h"
#include "Classes/ui/RowList.h"
#include "Classes/ui/SearchDoors.h"

// A row of the list: a player or a site. An entry of an unknown kind gives an empty row.
class LBSListCell : public Layer {
public:
    void show(const LBSPlayerInfoData& entry);

private:
    class Entry;
    Ref<Entry> m_player, m_site;
};

class ExploreTheWorld : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void OnAskLBSListCallBack(AckLBSList& reply) override;

protected:
    void setDataWithList(const AckLBSList& list);

private:
    void search();
    void open(int index);

    bool& m_hasFound = stay<bool, ExploreTheWorld>();  // set by a search: "back" shows its list again
    AckLBSList m_found;
    Ref<Node> m_mask, m_tip, m_nobody;
    Ref<TextLabel> m_price;
    Ref<RowList> m_list;
    Ref<SearchDoors> m_doors;
};

// The page "explorers nearby", opened with the last search's list.
class LBSResultListLayer : public ExploreTheWorld {
public:
    bool init() override;
};
