// A row of the list of stages: a stage, or the reward for having three stars in all of them.
#pragma once

#include "Classes/ui/ListRow.h"
#include "share/include/BattleConfigClient.h"

class BattleMenuCell : public ListRow {
public:
    using ListRow::ListRow;
    void showStage(const BattleConfigStruct& stage);
    void showReward(int gems, bool isReady);

private:
    void showHead(const BattleConfigStruct& stage);
    void showChances(const BattleConfigStruct& stage);
    void showLayout(bool isReward);

    Ref<Node> m_reward, m_head;
};
