// The arena's swords and the shield.
#include "Classes/ui/Swords.h"

#include "Classes/core/TextHelpers.h"
#include "Classes/core/state/PvpState.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/Screen.h"

void offerSwords(std::function<void()> buy) {
    ShowAlertView(
        LocalizedText("PVPSowrdNotEnought") + currencyAmount(pvpState().m_selfInfo.refillPrice, "rmbText"),
        {{LocalizedText("PVPSowrdRechargeBtn1"), [] { JumpScene(SCENE_MAP); }},
         {LocalizedText("PVPSowrdRechargeBtn2"), std::move(buy)},
         {LocalizedText("alertview_cancel"), nullptr}});
}

void buySwords(Node& screen, std::function<void()> refresh) {
    if (g_my_player_info.gems < pvpState().m_selfInfo.refillPrice)
        return offerGems();
    requestOnce(screen, e_command::refillSwords, {}, std::move(refresh));
}

void showShield(Node* sign, Label* time) {
    for (Node* const part : std::initializer_list<Node*>{sign, time})
        if (part)
            part->setVisible(g_protectSheild > 0);
    write(time, getProtectSheildTimeStr());
}
