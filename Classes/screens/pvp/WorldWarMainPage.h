// The map of the camp war: three lanes with a tower of each camp, both camps' scores, and the buttons to
// attack.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/net/records/PvpMessages.h"
#include "Classes/ui/Q9CCB.h"

// Opens the formation to attack the same tower again, or the map if that tower can't be attacked any more.
void fightOnInCampWar(const AncientRuinsBattleInfo& war);

class WorldWarMainPage : public Layer, public IEventObserver {
public:
    bool init() override;
    void onEnter() override;
    void OnReqAncientBattleInfoCallback(AncientRuinsBattleInfo& reply) override;
    void OnReqAncientReviveCallback(ReqAncientRevive& reply) override;
    void OnQuestErrorCallback(ErrorNo&) override { m_attackPending = false; }

private:
    void refreshPage(const AncientRuinsBattleInfo& war);
    void showTowers(const AncientRuinsBattleInfo& war);
    void showClocks();
    void refreshAfterWar();
    void attack(int lane);
    void resurrectionPlayer();
    bool isAlive() const;

    Ref<Q9CCB> m_ccb;
    bool m_attackPending = false;  // the next answer opens the formation
    bool m_goesOn = false;
    std::int64_t m_revival = 0, m_end = 0, m_nextAsked = 0;  // times by the server's clock
    std::uint32_t m_camp = 0;
};
