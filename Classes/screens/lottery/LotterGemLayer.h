// The page where heroes or equipment are drawn for gems (`drawState().gemLotteryType`). Each draw of ten
// heroes brings a stamp, and three stamps open a chest.
#pragma once

#include "Classes/screens/lottery/DrawPage.h"

class LotterGemLayer : public DrawPage {
public:
    LotterGemLayer();
    bool init() override;
    void bind(Bindings& file) override;
    void onEnter() override;
    void OnReqTenLotteryCallback(TokenFreeLottery10Times& reply) override;
    void OnQuestErrorCallback(ErrorNo&) override { m_wantsChest = false; }

private:
    LotterType drawType(bool ten) const override;
    int purse() const override;
    void updateFreeDisplay() override;
    void askForStamps();
    void claimCallback();
    void showStamps(int stamps);

    const bool m_isEquipment = drawState().gemLotteryType == GEM_DRAWS_EQUIPMENT;
    int m_stamps = -1;          // -1: not known yet
    bool m_wantsChest = false;  // the player has tapped the chest before the stamps were known
    Ref<TextLabel> m_tenClickTimes;
};
