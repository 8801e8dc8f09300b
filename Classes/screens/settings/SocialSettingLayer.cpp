// The box of social accounts.
#include "Classes/screens/settings/SocialSettingLayer.h"

#include "Classes/screens/social/SocialHelper.h"
#include "Classes/ui/Screen.h"
#include "engine/touch.h"

namespace {

// Shows whether a Weibo account is connected and lets the player connect or disconnect it. All
// three buttons share one handler, which tells them apart by tag; the other two networks only lead
// to a notice. `SocialHelper` reports a result through a callback that points at this box, so it
// is set when the box opens and after each tap, and cancelled when the box leaves.
enum Network { kSinaTag = 45218, kTencentTag, kRenrenTag };

}  // namespace

void SocialSettingLayer::bind(Bindings& file) {
    file.member("popBoxBg", m_background);
    file.member("sinaBindStatus", m_state);
    file.member("sinaButton", m_sina);
    file.member("tencentButton", m_tencent);
    file.member("renrenButton", m_renren);
    file.button("bindCallBack",
                [this](ControlButton& sender, int) { sender.tag() == kSinaTag ? bindWeibo() : bindOther(); });
}

bool SocialSettingLayer::init() {
    if (!loadDesignerFile(*this, "share_box_ccbi"))
        return false;
    int tag = kSinaTag;
    // The buttons get consecutive tags, so their order here must be that of `Network`.
    for (const auto& button : {m_sina, m_tencent, m_renren}) {
        button->setTag(tag++);
        button->setTouchNumber(kBoxButtonTouch);
    }
    showState(SocialHelper::GetInstance()->isBindingSinaWeibo());
    listenForResult();  // an earlier box may have begun to connect an account: the answer arrives here
    return true;
}

void SocialSettingLayer::onExit() {
    // The callback holds a plain pointer to this box, so it must be gone before the box is
    // deleted.
    SocialHelper::GetInstance()->cancelBindCallBack();
    ModalLayer::onExit();
}

void SocialSettingLayer::touchEnded(Touch& touch) {
    const bool isInside =
        Rect(Point{}, m_background->contentSize()).contains(m_background->fromWorld(touch.point()));
    // A tap inside leaves the flag alone, because the exchange is then not reached. The first tap
    // outside may only set the flag; the next one finds it set and closes the box.
    if (!isInside && std::exchange(m_isClickedOnce, true))
        removeFromParent();
}

void SocialSettingLayer::bindWeibo() {
    // The same button works both ways, depending on whether an account is connected now.
    if (SocialHelper::GetInstance()->isBindingSinaWeibo())
        SocialHelper::logoutSinaWeibo();
    else
        SocialHelper::bindSinaWeibo();
    listenForResult();
}

void SocialSettingLayer::bindOther() {
    ShowLightweightNotification(LocalizedText("alertview_system_not_open"));
    listenForResult();
}

void SocialSettingLayer::listenForResult() {
    SocialHelper::GetInstance()->setBindCallBack(
        [this](SocialBindType, bool isBound) { showState(isBound); });
}

void SocialSettingLayer::showState(bool isBound) {
    write(m_state, LocalizedText(isBound ? "weibo_binded" : "weibo_unbind"));
}
