// The player's details.
#include "Classes/ui/PlayerInfoPopBox.h"

#include <algorithm>

#include "Classes/core/NodeHelpers.h"
#include "Classes/core/PlayerState.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/ui/Refusals.h"
#include "engine/color_layer.h"
#include "share/include/GlobalConfig.h"

// Shows the player's details over a dark shade and offers to change the name. The owner creates
// the box once, writes its texts through the setters and opens it with `setIsShowing`; the return
// button calls the same method to hide it. The flag set there also decides whether the box is
// modal and takes touches, so visibility must not be changed in any other way.
void PlayerInfoPopBox::bind(Bindings& file) {
    file.member("recoverTime", m_recoverTime);
    file.member("id", m_id);
    file.member("currentExperience", m_currentExperience);
    file.member("needExperience", m_needExperience);
    file.member("currentPower", m_currentPower);
    file.member("powerAdd", m_powerAdd);
    file.member("agileAdd", m_agileAdd);
    file.member("intelligenceAdd", m_intelligenceAdd);
    file.member("haveBuy", m_haveBuy);
    file.member("noBuy", m_noBuy);
    file.member("lastDay", m_lastDay);
    file.member("currentDiamond", m_currentDiamond);
    file.member("currentGold", m_currentGold);
    file.member("playerName", m_playerName);
    file.member("playerLevel", m_playerLevel);
    file.member("modifyPlayerNameBtn", m_modifyPlayerNameBtn);
    file.member("returnBtn", m_returnBtn);
    file.button("modifPlayerNameBtnClick", [this] { modifyNameBtnClicked(); });
    file.button("returnCallback", [this] { setIsShowing(false); });
}

bool PlayerInfoPopBox::init() {
    auto shade = create<ColorLayer>(Color{0, 0, 0}, 150);
    shade->setPositionY(30);  // this layer lies 30 points lower than the window
    addChild(shade);
    loadDesignerFile(*this, "home_popup_box_ccbi");
    for (const auto& button : {m_modifyPlayerNameBtn, m_returnBtn})
        button->setTouchNumber(-9985);
    listenToTouches(-1, true);
    setIsShowing(false);
    return true;
}

// The buttons are disabled along with the hiding, as they stay in the layout while the box is
// hidden.
void PlayerInfoPopBox::setIsShowing(bool showing) {
    m_isShowing = showing;
    setVisible(m_isShowing);
    for (const auto& button : {m_modifyPlayerNameBtn, m_returnBtn})
        button->setEnabled(m_isShowing);
}

// Today counts in `days` but not in the number shown: 30 is written as 29, and the last day as 0.
// With 0 days the text for no card appears instead.
void PlayerInfoPopBox::setLastDay(int days) {
    m_haveBuy->setVisible(days != 0);
    m_noBuy->setVisible(days == 0);
    write(m_lastDay, formatText("%d", std::max(0, days - 1)));
}

void PlayerInfoPopBox::modifyNameBtnClicked() {
    // A player without a free change needs at least the cost: at a cost of 100, 99 gems are
    // refused and 100 pass. The refusal gives the reason here, sends no request and leaves the box
    // open.
    if (!g_canChangeName &&
        g_my_player_info.gems < GlobalConfig::GetInstance()->FindByKeyAsInt("token_rename_cost"))
        return showReason(*this, {e_command::renameForGems, e_command::renameByTokenResult,
                                  RenameByTokenResult::tooFewGems});
    // Hidden first, so that this modal box doesn't hold the touches meant for the rename.
    setIsShowing(false);
    m_rename();
}
