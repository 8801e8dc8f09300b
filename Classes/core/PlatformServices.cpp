// Services that depend on the platform and the publisher.
#include "Classes/core/PlatformServices.h"

#include <nlohmann/json.hpp>

#include "Classes/core/JNIProxy.h"
#include "Classes/core/TextHelpers.h"
#include "Classes/core/state/LoginState.h"
#include "Classes/net/Send.h"
#include "Classes/net/records/PlayerRecords.h"
#include "Classes/net/records/StoreMessages.h"
#include "engine/base/files.h"
#include "engine/base/log.h"

std::string accessToken;
ThirdPartyUserInfo third_party_user_info;

// A request without text, without buttons or with more than four buttons is dropped silently, so
// none of its button callbacks will run.
void ShowAlertView(const AlertRequest& request) {
    if (!request.text.empty() && !request.buttons.empty() && request.buttons.size() <= 4)
        uiHooks().alert(request);
}

std::string GetThirdPartyPlatformUserUin(bool flag) {
    return JNIProxy::GetThirdPartyPlatformUserUin(flag);
}

// Without a code nothing is sent, so no answer should be expected. The answer's token and user are
// stored by `requestThirdPartyUserIdCallBack`.
void requestThirdPartyUserId(const std::string& code, const std::string& platform) {
    if (!code.empty())
        send(e_command::getPlatformUser,
             RequestThirdPartyUserInfo{.userText = code, .platformText = platform});
}

void requestThirdPartyUserIdCallBack(const RequestThirdPartyUserInfoResult& answer) {
    // After an error, the token and user of an earlier success stay in place.
    if (!answer.error.empty())
        return;
    logInfo("no error info");
    accessToken = answer.accessToken;
    third_party_user_info = answer.userInfo;
    JNIProxy::SaveUserInfo(accessToken, answer.userInfo.userId, answer.userInfo.userName);
}

// Packs the order into one text of seven fields separated by ",,", with the current server's id as
// the fourth. The receiver tells the fields apart by position, so their order and the separator
// must not change on one side only.
void PurchaseInThirdPartyPlatform(const StoreItemOrder& order) {
    logInfo("PurchaseInThirdPartyPlatform");
    JNIProxy::PurchaseInThirdPartyPlatform(formatText(
        "%s,,%s,,%s,,%d,,%d,,%f,,%d", order.orderId, order.text2, order.text3, loginState().CurrentServerId,
        order.price, order.value5, static_cast<std::int32_t>(order.value6)));
}

void UploadAppleReceipt(const std::string& first, const std::string& second, const std::string& third) {
    // The arguments change places: the first one travels as `text3`, the second as `text1` and the
    // third as `text2`.
    send(e_command::uploadReceipt, AppleReceiptInfo{.text1 = second, .text2 = third, .text3 = first});
}

void GetZephProductList(std::vector<OneStoreItem>& items, std::map<int, std::string>& identifiers) {
    // With exceptions turned off, a missing or malformed file yields a value that is no object, so
    // the function returns and leaves both containers as they were.
    const auto file = nlohmann::json::parse(load_file("product.json"), nullptr, false);
    if (!file.is_object() || !file.contains("product") || !file["product"].is_array())
        return;
    // Ids are positions in the file, counted from 0, so inserting a product renumbers those after
    // it. Pass an empty `identifiers`: `emplace` keeps an entry that already has the id. A
    // malformed product still uses up an id.
    std::uint32_t id = 0;
    for (const auto& product : file["product"]) {
        // A value that is missing or of the wrong type reads as 0 or as an empty text.
        const auto text = [&product](const char* key) {
            return product.is_object() && product.contains(key) && product[key].is_string()
                       ? product[key].get<std::string>()
                       : "";
        };
        const auto number = [&product](const char* key) {
            return product.is_object() && product.contains(key) && product[key].is_number()
                       ? product[key].get<double>()
                       : 0.0;
        };
        OneStoreItem item;
        item.itemId = id;
        item.price = static_cast<float>(number("price"));
        item.kind = static_cast<std::int32_t>(number("type"));
        // Kind 0 is named by its amount of currency, other kinds by their own text. A product
        // without a "type" reads as 0 and so is named by amount too.
        item.name = item.kind == 0 ? currencyAmount(static_cast<long long>(number("GameCurrencyCount")),
                                                    "TC_Diamondunit")
                                   : text("name");
        item.description = text("localizedTitle");
        identifiers.emplace(id, text("productIdentifier"));
        items.push_back(std::move(item));
        ++id;
    }
}

void zeph_eng_fb_share(const std::string& text) {
    JNIProxy::shareFB(text);
}

// The argument is ignored: the community page opens whatever the caller passes.
void zeph_eng_open_web(const std::string&) {
    JNIProxy::startFBCommunity();
}

int getNetState() {
    const int state = JNIProxy::checkNetStatus();
    // Shifts the proxy's codes by one so that 0 is free for everything else: 0 becomes 1, 1
    // becomes 2, and -1 or 2 becomes 0.
    return state == 0 ? 1 : state == 1 ? 2 : 0;
}

// Despite the name, this is the device id that the proxy reports.
std::string getMacAdr() {
    return JNIProxy::getDeviceID();
}

// An unreadable file and an empty one look the same to the caller.
std::string load_file(const std::string& path) {
    return readFile(path).value_or("");
}
