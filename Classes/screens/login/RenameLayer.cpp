// The box where a player changes his name.
#include "Classes/screens/login/RenameLayer.h"

#include "Classes/core/NodeHelpers.h"
#include "Classes/core/PlatformServices.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/Replies.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/ui/Request.h"
#include "share/include/GlobalConfig.h"
#include "share/include/LocaleConfig.h"

namespace {

// Lets the player choose another name and sends it either as the free change or as the one paid
// with gems. `init` loads the box and fits it to the type, and `nextStepCallback` checks the name
// and sends the request. The box can close in two ways, through the server's reply or through
// `refresh`, when the player's state shows the change; both end in `finish`.
void showMessage(const std::string& text) {
    ShowAlertView(text, {{LocalizedText("alertview_confirm"), {}}});
}

}  // namespace

void RenameLayer::bind(Bindings& file) {
    file.member("textSprite", m_textSprite);
    file.member("sureBtn", m_sureBtn);
    file.member("cancleBtn", m_cancleBtn);
    file.member("griddleBtn", m_griddleBtn);
    file.member("free_rename_tip", m_freeTip);
    file.member("free_rename_waring", m_freeWarning);
    file.member("token_rename_tip", m_tokenTip);
    file.member("token_rename_cost", m_price);
    file.button("sureCallback", [this] { nextStepCallback(); });
    file.button("cancleCallback", [this] { removeFromParent(); });
    file.button("griddleCallback", [this] { m_name.roll(); });
}

bool RenameLayer::init() {
    hearReplies(*this);
    setOpacity(150);
    // Without the designer file the members below would not be filled, so nothing after this may
    // run.
    if (!loadDesignerFile(*this, "add_name_again_ccbi"))
        return false;
    m_name.open(*this, m_textSprite->position() + Point{7, -20}, m_sureBtn, m_griddleBtn);
    m_name.field().setTouchNumber(kBoxButtonTouch);
    for (const auto& button : {m_sureBtn, m_cancleBtn, m_griddleBtn})
        button->setTouchNumber(kBoxButtonTouch);
    displayWithType();
    return true;
}

void RenameLayer::displayWithType() {
    const bool isFree = m_type == RENAME_FREE;
    m_freeTip->setVisible(isFree);
    m_freeWarning->setVisible(isFree);
    m_tokenTip->setVisible(!isFree);
    write(m_price, std::to_string(GlobalConfig::GetInstance()->FindByKeyAsInt("token_rename_cost")));
    // A paid change starts from the current name, which replaces the random one `open` has put in.
    if (!isFree)
        m_name.setName(g_my_player_info.name);
}

void RenameLayer::nextStepCallback() {
    const std::string name = m_name.name();
    // Stops a paid change that would change nothing before it is sent.
    if (m_type == RENAME_BY_TOKEN && name == g_my_player_info.name)
        return showMessage(LocalizedText("TokenRenameSameNameErr"));
    // Both names are copied now, because the player's state may change later. For a change from
    // `Fox` to `Owl` this becomes true once the state says `Owl`. Without the first comparison, a
    // free change to the same name would count as done before it was sent.
    const auto isRenamed = [name, before = g_my_player_info.name] {
        return name != before && g_my_player_info.name == name;
    };
    const auto refresh = [this, isRenamed] {
        // The free change of the name may have been used on another device.
        if (isRenamed() || (m_type == RENAME_FREE && !g_canChangeName))
            finish();
    };
    // Both requests share the check and the refresh; they differ in the command, and only the paid
    // one brings a success text.
    if (m_type == RENAME_FREE)
        requestOnce(*this, e_command::renamePlayer, RequestRename{.newName = name}, {.isThere = isRenamed},
                    refresh);
    else
        requestOnce(*this, e_command::renameForGems, RenameByToken{.newName = name},
                    {.words = "RenameTokenSuccess", .isThere = isRenamed}, refresh);
    m_name.field().closeIME();
}

void RenameLayer::finish() {
    // The callback runs first, since it belongs to this box, which may be destroyed once it is
    // removed.
    m_renamed();
    removeFromParent();
}

void RenameLayer::OnRenameCallback(ResponseRename& reply) {
    // With another result the box stays open, so the player can try a different name.
    if (reply.result == reply.renamed)
        finish();
}

void RenameLayer::OnReqTokenRenameCallback(RenameByTokenResult& reply) {
    if (reply.result != reply.renamed)
        return;
    // The free change closes without this notice; only the paid one confirms its success here.
    ShowLightweightNotification(LocalizedText("RenameTokenSuccess"));
    finish();
}
