// The gate of the camp war: the player joins, waits for the beginning, and goes to the towers. And its rules.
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
    void enterUncovered();
    void join();
    bool isShut() const;  // and tells so
    std::int64_t secondsLeft() const;

    Ref<Q9CCB> m_ccb;
    std::int64_t m_start = 0;  // of the war, by the clock
};

class WorldWarRule : public Layer {
public:
    bool init() override;
};
