// The league: a page for each group and, once the finals have begun, a page for the finals. It also starts
// the replays of the league's battles.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/ui/PageBook.h"
#include "Classes/ui/Things.h"
#include "engine/designer.h"
#include "engine/label.h"

class LeagueStatusLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;
    void onExit() override;

    void OnLeagueInfoCallback(LeagureInfo& reply) override;
    void OnLeagueBettedListCallBack(AckBetLeagureList& reply) override;
    void OnLeagueRewardInfoCallback(AckLeagureAwardList& reply) override;
    void OnLeagueBattleProgressCallBack(AckLeagureBattleProgress& reply) override;

private:
    void showPages(int page);
    void showTitle(int page);
    void refreshAfterRound();
    void askForReplay(int battleId);

    Ref<PageBook> m_book;
    Ref<Label> m_title, m_titleBg, m_rewardTitle, m_empty;
    Ref<Node> m_heading, m_left, m_right;  // left and right: arrows to other pages
    Ref<CountBadge> m_awards = create<CountBadge>();
    bool m_hasBets = false;        // the server has sent the player's bets
    int m_stage = -1, m_next = 0;  // stage and next round's time, as shown
    std::int64_t m_nextAsked = 0;  // when the league may be requested again
};
