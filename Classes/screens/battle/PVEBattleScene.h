// A battle against the computer, in one or more waves that the server computes one after the other.
#pragma once

#include "Classes/screens/battle/BattleScene.h"

class PVEBattleScene : public BattleScene {
public:
    void onEnter() override;
    void OnBattleInfoCallBack(BattleProgress& record) override;
    void OnQuestErrorCallback(ErrorNo& reply) override;
    void OnSkipBattleCallback(AckSkipBattle& reply) override;
    void OnForwardBtnClicked() override;
    void OnAutoBtnClicked() override;
    void OnSkipBtnClicked() override;

private:
    Ref<Node> makeGround() override;
    void prepareButtons() override;
    int announcementId() const override;
    void recordStarts() override;
    int waveCount() const override;
    void betweenWaves() override;
    void leave() override;
    void showAuto();
    void requestWave(int wave);

    bool m_isSkipLimited = true;  // without a VIP level, only a mastered stage can be skipped
};
