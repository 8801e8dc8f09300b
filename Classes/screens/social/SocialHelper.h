// Offers to share an event of the game with the player's friends, and stores the token of his social account.
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/node.h"
#include "share/include/SingleInstance.h"
#include "share/include/SocialConfig.h"

enum class SocialBindType { sinaWeibo = 0 };

class SocialHelper : public SingleInstance<SocialHelper> {
public:
    SocialHelper();

    // --- events. `share` returns true if it opens the box where the player shares the event.
    bool share(E_SocialShareEventType event, int value, const std::string& text);
    // Returns the text to share for an event; nothing if the game doesn't offer to share the event.
    std::optional<std::string> offerFor(E_SocialShareEventType event, int value, const std::string& text);
    // Whether the game has offered to share this event before (for a login: lately). If not, records the new
    // offer. Always false for cards and levels, which may be offered again.
    static bool isInCoolDownTime(E_SocialShareEventType event, int value);

    void openDialog(const std::string& text);
    static void shareWithFacebook(const std::string& text);
    void shareWithSinaWeibo(const std::string& text);
    static void displayShareResult(bool success, const std::string& problem);

    // --- the social account
    bool isBindingSinaWeibo();
    static void bindSinaWeibo();
    static void logoutSinaWeibo();
    void setBindCallBack(std::function<void(SocialBindType, bool)> call) { m_bound = std::move(call); }
    void cancelBindCallBack() { m_bound = nullptr; }
    void bindSinaWeiboResult(bool bound);
    // `expiry` is in seconds since 1970.
    void updateSinaToken(const std::string& token, double expiry);
    void revokeSinaToken();
    void updateSinaTokenState();

private:
    std::string m_token;
    double m_expiry = 0;  // seconds since 1970; 0: no token
    std::function<void(SocialBindType, bool)> m_bound;
    engine::Weak<engine::Node> m_dialog;
};

// Registers the function through which the game's events are shared.
void registerSharing();

// Part of the fixed interface, though the game doesn't call it: `shareWithSinaWeibo`.
