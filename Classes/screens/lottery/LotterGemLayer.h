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

private:
    LotterType drawType(bool ten) const override;
    int purse() const override;
    void updateFreeDisplay() override;
    void askForStamps();
    void claimCallback();

    const bool m_isEquipment = drawState().gemLotteryType == GEM_DRAWS_EQUIPMENT;
    int m_stamps = 0;
    Ref<TextLabel> m_tenClickTimes;
};
