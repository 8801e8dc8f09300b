// The ranking of the tower's players. A tap on a head shows the player's team.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/net/records/PveMessages.h"
#include "Classes/ui/HeadPlace.h"
#include "Classes/ui/ListRow.h"
#include "Classes/ui/RowList.h"

// A row shows one ranked player, while the page owns the list of rows and the ranking behind them.
// Rows keep no copy of their player: the page fills them by index from its latest reply.
class BabelTowerTopPlayerItem : public ListRow {
public:
    explicit BabelTowerTopPlayerItem(const Buttons& buttons) : ListRow("tower_top_item_ccbi", buttons) {}
    void show(const TowerRankPlayer& player, int place);

private:
    HeadPlace m_head;
};

class BabelTowerTopPlayerLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;
    void OnGetBabelTowerTop100Callback(AckTowerRank& reply) override;

private:
    void paintSelfInfo();

    // Replaced as a whole by each reply; the list's row count must match its players.
    AckTowerRank m_topInfo;
    Ref<RowList> m_list;
    Ref<TextLabel> m_myRank, m_myBest, m_myName, m_myLevel, m_empty;
    Ref<Sprite> m_headPlace;
    HeadPlace m_head;
};
