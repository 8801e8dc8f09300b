// The ranking of the arena's hundred best players. A tap on a head shows the player's team.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/net/records/PvpMessages.h"
#include "Classes/ui/HeadPlace.h"
#include "Classes/ui/ListRow.h"
#include "Classes/ui/RowList.h"

// Collects the parts of the ranking and shows each player in a row of the list. Answers add to
// `m_players` while `m_awaitedParts` counts those still to come.
class TopPlayerItem : public ListRow {
public:
    explicit TopPlayerItem(const Buttons& buttons) : ListRow("top100_item_ccbi", buttons) {}
    void show(const RankPlayerInfoData& player, int index);

private:
    HeadPlace m_leader;
};

class TopPlayerLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;
    void OnMyEquipListCallback(AckMyEquip&) override { showOwn(); }
    void OnAckPVPRankListCallback(AckRankList& reply) override;
    // A refusal counts as a part too, otherwise the list would wait for it without end.
    void OnQuestErrorCallback(ErrorNo&) override { countPart(); }

private:
    void countPart();
    void showOwn();
    void showDetails(std::uint32_t index);

    std::vector<RankPlayerInfoData> m_players;
    // At 0 nothing is awaited, and `countPart` does nothing.
    std::uint32_t m_awaitedParts = 0;
    Ref<RowList> m_list;
    Ref<Label> m_myRank, m_myScore, m_myName, m_myPower, m_myLevel;
    Ref<Node> m_headPlace;
    HeadPlace m_leader;
};
