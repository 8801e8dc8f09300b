// Offers to share what the player has achieved, and stores the token of his social account.
#include "Classes/screens/social/SocialHelper.h"

#include "Classes/core/JNIProxy.h"
#include "Classes/core/PlatformServices.h"
#include "Classes/core/Secrets.h"
#include "Classes/core/ServerRecord.h"
#include "Classes/core/hooks/SocialHooks.h"
#include "Classes/screens/social/SocialShareLayer.h"
#include "Classes/ui/LightweightNotification.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/director.h"
#include "engine/settings.h"
#include "engine/window.h"
#include "share/include/GlobalConfig.h"
#include "share/include/LocaleConfig.h"

namespace {

// Offers the player to share an achievement and keeps the token of his social account. An event
// arrives through the hook set by registerSharing; share asks offerFor for a text and opens the
// dialog if there is one. offerFor also applies the limits on repeated offers, whose marks are
// kept in the player's record. The token and its expiry live in memory and in the settings and are
// changed together; an expired token is dropped at the start and before the account is used.
constexpr const char *kToken = "SINATOKENKEY", *kExpiry = "SINAEXPIRATIONKEY";
// Compared with the bytes of the template, before a value or name is filled in.
constexpr std::size_t kLongestText = 799;
constexpr int kOverAll = 100'860;

// Sets a mark in the player's record. Returns true if it was set before.
bool markOnce(const std::string& key) {
    ServerRecord& record = *ServerRecord::GetInstance();
    if (record.getIntegerForKey(key) != 0)
        return true;
    // Set when the question is asked, so asking alone uses up the one chance.
    record.setIntegerForKey(key, 1);
    return false;
}

bool wasOfferedLately() {
    constexpr const char* kLast = "ZEPH_Last_Login_Time";
    ServerRecord& record = *ServerRecord::GetInstance();
    const int last = record.getIntegerForKey(kLast), now = static_cast<int>(wallSeconds());
    const int pause = SocialConfig::GetInstance()->getLoginOffset();
    // With last = 1000, now = 1500 and a pause of 600, only 500 seconds have passed, so there is
    // no offer. The stored time is then left alone, so the pause runs from the last pass, not from
    // the last try. 0 means there was none yet.
    if (last != 0 && last <= now && now - last < pause)  // a `last` in the future is from a wrong clock
        return true;
    record.setIntegerForKey(kLast, now);
    return false;
}

}  // namespace

SocialHelper::SocialHelper() : m_expiry(settings().getDouble(kExpiry)) {
    const std::string stored = settings().getText(kToken);
    // A token that can't be opened counts as none.
    m_token = isSealed(stored) ? openSecret(stored).value_or("") : stored;
    if (!stored.empty() && !isSealed(stored)) {  // older versions stored the token unencrypted
        settings().setText(kToken, sealSecret(m_token));
        settings().flush();
    }
    updateSinaTokenState();
}

// --- events

bool SocialHelper::share(E_SocialShareEventType event, int value, const std::string& text) {
    logInfo("share event %d, value %d", event, value);
    // Checked before offerFor, so that an event dropped here doesn't use up its mark. If the
    // keyboard belongs to this helper's own dialog, the event goes on and openDialog replaces that
    // dialog.
    if (engine::keyboardUser() && !m_dialog)  // the device's only text box is in use
        return false;
    const auto offer = offerFor(event, value, text);
    if (offer)
        openDialog(*offer);
    return offer.has_value();
}

std::optional<std::string> SocialHelper::offerFor(E_SocialShareEventType event, int value,
                                                  const std::string& text) {
    SocialConfig& table = *SocialConfig::GetInstance();
    // The order matters: isInCoolDownTime may set a mark or a time, so it must run only for an
    // event that triggers an offer.
    if (!table.isPullTheTrigger(event, value) || isInCoolDownTime(event, value))
        return std::nullopt;
    const std::string words = table.getDefaultTextByEvent(event);
    if (words.empty() || words.size() > kLongestText)
        return std::nullopt;
    switch (event) {
        case kShareCardObtained:
            return formatText(words, text.empty() ? " " : text);
        case kSharePlayerLevel:
            return formatText(words, value);
        case kShareProgress:
            return formatText(words, text);
        default:
            return words;
    }
}

bool SocialHelper::isInCoolDownTime(E_SocialShareEventType event, int value) {
    // Cards and levels may be offered any number of times. Progress is offered once for each
    // value, since the value is part of the key: 7 gives "IsSharedPveProgressKey_7".
    switch (event) {
        case kShareCardObtained:
        case kSharePlayerLevel:
            return false;
        case kShareProgress:
            return markOnce(formatText("IsSharedPveProgressKey_%d", value));
        case kShareLogin:
            return wasOfferedLately();
        case kShareEquipUpgrade:
            return markOnce("ZEPH_Is_Shared_Equipment_Upgrade");
    }
    // An event without a case above counts as cooling down, so it is never offered.
    return true;
}

void SocialHelper::openDialog(const std::string& text) {
    Scene* const scene = director().runningScene();
    if (!scene)
        return;
    // Replaces an open dialog instead of stacking a second one. One that belongs to another scene
    // is left to that scene.
    if (m_dialog && m_dialog->parent() == scene)
        m_dialog->removeFromParent();
    const auto dialog = create<SocialShareLayer>(text);
    m_dialog = dialog;
    scene->addChild(dialog, kOverAll);
}

// Adds the address of the game's page to the text.
void SocialHelper::shareWithFacebook(const std::string& text) {
    zeph_eng_fb_share(text + " " + GlobalConfig::GetInstance()->FindByKey("community_page"));
}

void SocialHelper::shareWithSinaWeibo(const std::string& text) {
    // Drops an expired token before the text is handed on.
    updateSinaTokenState();
    JNIProxy::ShareSinaWeibo(text);
}

void SocialHelper::displayShareResult(bool success, const std::string& problem) {
    Scene* const scene = director().runningScene();
    if (!scene)
        return;
    ShowLightweightNotification(success ? LocalizedText("share_success")
                                        : formatText(LocalizedText("share_failed"), problem));
    // The notification has to be shown first; only then can it be found by its tag and raised
    // above the dialog's order.
    if (Node* const toast = scene->childByTag(LightweightNotification::kTag))
        toast->setZ(kOverAll + 1);  // above the box, which stays open
}

// --- the social account

bool SocialHelper::isBindingSinaWeibo() {
    updateSinaTokenState();
    return JNIProxy::hasWeibo() && JNIProxy::isBindSinaWeibo();
}

void SocialHelper::bindSinaWeibo() {
    if (JNIProxy::hasWeibo())
        JNIProxy::bindSinaWeibo();
}

void SocialHelper::logoutSinaWeibo() {
    if (JNIProxy::hasWeibo())
        JNIProxy::unBindSinaWeibo();
}

void SocialHelper::bindSinaWeiboResult(bool bound) {
    // Takes the callback out before calling it, so it runs at most once for each binding and may
    // itself store a new one.
    if (const auto call = std::exchange(m_bound, nullptr))
        call(SocialBindType::sinaWeibo, bound);
}

void SocialHelper::updateSinaToken(const std::string& token, double expiry) {
    // An empty token changes nothing: the former token and its expiry stay.
    if (token.empty())
        return;
    m_token = token;
    m_expiry = expiry;
    // Only the sealed form goes into the settings; the readable one stays in memory.
    settings().setText(kToken, sealSecret(token));
    settings().setDouble(kExpiry, expiry);
    settings().flush();
}

void SocialHelper::revokeSinaToken() {
    m_token.clear();
    m_expiry = 0;
    settings().setText(kToken, "");
    settings().setDouble(kExpiry, 0);
    settings().flush();
}

void SocialHelper::updateSinaTokenState() {
    // An expiry of 0 means that none is known, and such a token is kept. With an expiry of 5000
    // the token is revoked from second 5000 on. Revoking sets the expiry to 0, so it isn't
    // repeated at the next check.
    if (m_expiry > 0 && static_cast<double>(wallSeconds()) >= m_expiry)
        revokeSinaToken();
}

void registerSharing() {
    // Callers go through the hook with plain numbers, so they don't need this class or its event
    // type. The instance is fetched at each call, not at registration.
    socialHooks().share = [](int event, int value, const std::string& text) {
        return SocialHelper::GetInstance()->share(static_cast<E_SocialShareEventType>(event), value, text);
    };
}
