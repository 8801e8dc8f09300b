// Swords and the shield.
#include "Classes/ui/Swords.h"

#include "Classes/core/TextHelpers.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/Screen.h"

void tellSwordsShort(std::function<void()> buy) {
    ShowAlertView(
        LocalizedText("PVPSowrdNotEnought") + currencyAmount(pvpState().m_selfInfo.refillPrice, "rmbText"),
        {{LocalizedText("PVPSowrdRechargeBtn1"), [] { JumpScene(SCENE_MAP); }},
         {LocalizedText("PVPSowrdRechargeBtn2"), std::move(buy)},
         {LocalizedText("alertview_cancel"), nullptr}});
}

Ref<WaitProgress> buySwords(Node& screen, std::function<void()> lost) {
    return requestOnce(screen, e_command::refillSwords, std::move(lost));
}

bool tellPurchase(const AckFillPvpSword& reply) {
    switch (reply.result) {
        case AckFillPvpSword::tooFewGems:
            offerGems();
            return false;
        case AckFillPvpSword::full:
            showNotice(LocalizedText("ReStoreChallengeSwordMax"));
            return false;
        case AckFillPvpSword::failed:
            showNotice(LocalizedText("PVPSowrdBuyError"));
            return false;
        default:
            return true;
    }
}

void showShield(Node* sign, Label* time) {
    for (Node* const part : std::initializer_list<Node*>{sign, time})
        if (part)
            part->setVisible(g_protectSheild > 0);
    write(time, getProtectSheildTimeStr());
}
