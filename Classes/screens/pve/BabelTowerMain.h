// The tower's page: a hundred floors, each with a guard. The player's leader climbs floor by floor, by hand
// or by the quick climb, which fights without showing the battles.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/net/records/PveMessages.h"
#include "Classes/screens/pve/BabelTowerAutoBox.h"
#include "Classes/screens/pve/TowerStair.h"
#include "Classes/ui/WaitProgress.h"

class BabelTowerMainLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;

    // --- the tower's state
    void OnGetBabelTowerInfoCallBack(ResponseDeadModeInfo& reply) override;
    void OnGetBabelMonsterCallBack(AckTowerLeaderCard& reply) override;
    void OnResetBabelTowerCallBack(ResponseDeadModeInfo& reply) override;
    // --- climbing
    void OnBattleInfoCallBack(BattleProgress& record) override;

private:
    // --- the page (BabelTowerMain.cpp)
    static void enable(std::initializer_list<Ref<ControlButton>> buttons, bool enabled);
    void enableActions(bool isAllowed);
    void showEntrance();
    void leaveEntrance();
    void AskServerBabelTowerInfo();
    void openTower();
    void showResets(const ResponseDeadModeInfo& info);
    void refreshTower();
    void paintTower();
    void OnResetButtonClicked();
    int resetPrice() const;
    void reset(int price);

    // --- climbing (BabelTowerClimb.cpp)
    bool isCardOrEquipmentFull();
    void leadClimbStairs();
    void OnAutoFightButtonClicked();
    void autoClimbSchedule();
    void autoLeadClimbStairs();
    void showStep();
    void beginBattle(int floor);
    void stopAutoFight();
    static void replay();

    Ref<TowerStair> m_stair;
    Ref<BabelTowerAutoBox> m_box;
    Ref<Sprite> m_entrance;
    Ref<ControlButton> m_prepare, m_rank, m_reset, m_autoFight;
    Ref<TextLabel> m_resetNumber;

    ResponseDeadModeInfo m_info;
    bool m_isIdle = true;  // no climb is running
    // The quick climb's current step: its battle's request, and whether record and leader have arrived.
    Weak<WaitProgress> m_battle;
    bool m_isReplyReady = false, m_hasArrived = false;
    int m_pause = 0;  // ticks of the timer to skip before the next step
};
