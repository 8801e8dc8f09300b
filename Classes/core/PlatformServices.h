// Services that depend on the platform and the publisher: alert boxes, the publisher's account, purchases,
// the list of products.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "Classes/core/hooks/UiHooks.h"

struct OneStoreItem;
struct RequestThirdPartyUserInfoResult;
struct StoreItemOrder;
struct ThirdPartyUserInfo;

// --- alert box: shown only with a text and one to four buttons
void ShowAlertView(const AlertRequest& request);
inline void ShowAlertView(const std::string& text, std::vector<AlertButton> buttons) {
    ShowAlertView(AlertRequest{.text = text, .buttons = std::move(buttons)});
}

// --- this edition
inline constexpr bool is_q9_publish() {
    return true;
}
inline constexpr int Get_Q9_STORE() {
    return 20036;
}
inline constexpr int Get_Q9_PLATFORM() {
    return 2;
}
inline constexpr const char* Get_Q9_Resource_Group() {
    return "android";
}

// --- the publisher's account
extern std::string accessToken;
extern ThirdPartyUserInfo third_party_user_info;
// Always true in this edition. The function of the same name in `JNIProxy` asks the Java side whether the
// player is logged in.
inline constexpr bool IsThirdPartyPlatformLogin() {
    return true;
}
std::string GetThirdPartyPlatformUserUin(bool flag);
void requestThirdPartyUserId(const std::string& code, const std::string& platform);
void requestThirdPartyUserIdCallBack(const RequestThirdPartyUserInfoResult& answer);

// --- purchases
void PurchaseInThirdPartyPlatform(const StoreItemOrder& order);
void UploadAppleReceipt(const std::string& first, const std::string& second, const std::string& third);
// Appends the products of "product.json" to `items`. `identifiers` gets their product ids, by item id.
void GetZephProductList(std::vector<OneStoreItem>& items, std::map<int, std::string>& identifiers);

// --- sharing and community pages
void zeph_eng_fb_share(const std::string& text);
void zeph_eng_open_web(const std::string& page);

// --- device
int getNetState();  // 0: no network or unknown, 1: mobile, 2: fixed line
std::string getMacAdr();
// The contents of a file, found along the search paths; empty if it can't be read.
std::string load_file(const std::string& path);

// Part of the fixed interface, though the game doesn't call it: `UploadAppleReceipt`.
