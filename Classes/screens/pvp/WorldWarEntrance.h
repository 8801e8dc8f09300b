// The entrance of the camp war, where the player joins, waits for its beginning and enters; and the page of
// its rules.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/net/records/PvpMessages.h"
#include "Classes/ui/Q9CCB.h"

class WorldWarEntrance : public Layer, public IEventObserver {
public:
    bool init() override;
    void onEnter() override;
    void OnReqAncientPlayerInfoCallback(AncientRuinsInitCamp& reply) override;
    void OnJoinAncientBattleCallback(AncientRuinsInitCamp& reply) override;
    void OnReqAncientBattleInfoCallback(AncientRuinsBattleInfo& reply) override;

private:
    void setInterfaceState(const AncientRuinsInitCamp& war);
    void countDownAncientStart();
    void enterWithoutBoxes();
    void join();
    bool refuseIfClosed() const;  // shows a toast if joining is closed
    std::int64_t secondsLeft() const;

    Ref<Q9CCB> m_ccb;
    std::int64_t m_start = 0;  // the war's beginning by the server's clock
};

class WorldWarRule : public Layer {
public:
    bool init() override;
};
