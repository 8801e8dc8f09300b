// The page where equipment is drawn for gold.
#pragma once

#include "Classes/screens/lottery/DrawPage.h"

class LotterGoldLayer : public DrawPage {
public:
    LotterGoldLayer() : DrawPage({"gold_lottery_ccbi", "gemNow", "gemCostNum", "miniNum"}) {}

private:
    LotterType drawType(bool) const override { return DRAW_GOLD; }
    int purse() const override;
    std::string amountText(int amount) const override;
    void goBack() override;
};
