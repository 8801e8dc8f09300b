// The search for an opponent in the arena. Doors shut, then open on an opponent who can be attacked for a
// while. A search during this time costs gold; it can also be started by shaking the phone.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/screens/pvp/ArenaSwords.h"
#include "Classes/screens/pvp/RivalView.h"
#include "Classes/ui/SearchDoors.h"
#include "Classes/ui/Things.h"
#include "Classes/ui/WaitProgress.h"
#include "engine/control_button.h"

class PVPFindOpponentsLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;

    void OnAckPVPMatchCallback(AckPVPMatch& reply) override;
    void OnQuestErrorCallback(ErrorNo& error) override;
    void OnMyTaskListCallback(ResultMyTask&) override;

private:
    void OnChangeButtonCallback();

    void search();
    void ask();
    void endSearch();
    void cancelButtonCallback();

    void paintEnemyCard();
    void countDownTimerCB();
    void addCardButtons();
    void OnCardInfoClicked(std::size_t place);

    Ref<ArenaSwords> m_swords = create<ArenaSwords>();
    RivalView m_rival;
    Ref<Label> m_countDown, m_price;
    Ref<ControlButton> m_change, m_attack, m_quickAttack, m_tasks;
    Ref<CountBadge> m_finishedTasks = create<CountBadge>();
    Ref<SearchDoors> m_doors;

    Weak<WaitProgress> m_wait;  // covers the page during a search
};
