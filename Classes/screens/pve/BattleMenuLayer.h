// The list of a place's stages, newest first. When all are won, the reward for three stars in each is listed
// too, until it is claimed. If power, bag room or tries are missing for a battle, the page offers them.
#pragma once

#include "Classes/net/IEventObserver.h"
#include "Classes/screens/pve/BattleMenuCell.h"
#include "Classes/ui/RowList.h"
#include "engine/control_button.h"

class BattleMenuLayer : public Layer, public DesignerOwner, public IEventObserver {
public:
    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;

    void OnGetFieldRewardsCallback(GetFieldRewardsResult& reply) override;
    void OnResetBattleCallback(ResetBattleResult& reply) override;
    void OnGetHasRewardField(GetHasFieldsRewardResult& reply) override;

private:
    void showKind(int battleType);
    void findStages();
    int countRows() const;
    void listStages();
    void fill(BattleMenuCell& row, int index);

    void touched(int index);
    void claimReward();
    bool hasChance(const BattleConfigStruct& stage);
    void resetCountPopbox(const BattleConfigStruct& stage, int resetNumber);
    void choose(const BattleConfigStruct& stage);
    void fetchProgress();

    std::vector<int> m_showBattles;
    bool m_hasReward = false, m_isAllStarFull = false;
    Ref<RowList> m_list;
    Ref<ControlButton> m_normalBtn, m_eliteBtn;
    Ref<TextLabel> m_normalText, m_eliteText, m_emptyTip;
};
