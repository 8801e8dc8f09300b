// The page where heroes are drawn for friend points. Some draws a day are free.
#pragma once

#include "Classes/screens/lottery/DrawPage.h"

class LotterFriendLayer : public DrawPage {
public:
    LotterFriendLayer()
        : DrawPage({"friend_lottery_ccbi", "pointNow", "costPointNum", "tenPointNum", true}) {}

private:
    LotterType drawType(bool ten) const override;
    int purse() const override;
    void updateFreeDisplay() override;
};
