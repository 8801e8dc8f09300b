// The page where the player types a gift code.
#include "Classes/screens/settings/exchangeCertificate.h"

#include <nlohmann/json.hpp>

#include "Classes/core/Lander.h"
#include "Classes/core/state/LoginState.h"
#include "Classes/net/GiftCodeService.h"
#include "Classes/net/records/StoreMessages.h"
#include "Classes/ui/Boxes.h"
#include "Classes/ui/Screen.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/utf8.h"
#include "engine/http.h"
#include "share/include/client_res_config.h"

namespace {

// The code is measured after trimming and in bytes, so " ABCD1234 " passes, while a code with a
// letter outside ASCII counts that letter more than once.
constexpr std::size_t kCodeLength = 8;
constexpr int kTimeout = 15;  // seconds

// Returns the key of the refusal's text; null for a good code, whose gift arrives over the game's connection.
const char* refusalFor(int verdict) {
    // Null doesn't end the wait: requestWebServerCompleted takes it to mean that the gift is still
    // on its way. A number without a case of its own gets the general text.
    switch (verdict) {
        case GiftCodeService::good:
            return nullptr;
        case GiftCodeService::noCode:
            return "exchange_code_error";
        case GiftCodeService::invalid:
            return "exchange_code_invalid";
        case GiftCodeService::tooManyToday:
            return "exchange_code_over5times";
        case GiftCodeService::notBegun:
            return "exchange_code_notbegin";
        case GiftCodeService::hadOneAlready:
            return "exchange_code_limits";
        case GiftCodeService::usedUp:
            return "exchange_code_dumplicatecode";
        default:
            return "exchange_code_othererr";
    }
}

// Parsing with exceptions switched off turns a malformed body into a value that is no object, so
// the first test fails and the result is 0. The order of the tests matters, because reading a key
// that a constant object lacks is undefined. {"ret": 3} gives 3, while {"ret": "3"} gives 0, as
// its value is a string.
int verdictOf(const std::string& body) {
    const auto answer = nlohmann::json::parse(body, nullptr, false);
    const bool hasVerdict = answer.is_object() && answer.contains("ret") && answer["ret"].is_number_integer();
    return hasVerdict ? answer["ret"].get<int>() : 0;
}

// Tries the paths in the order given and takes the first file that yields a service. An empty
// result makes sendRequesetToWebServer show a notice instead of sending anything.
std::optional<GiftCodeService> service() {
    for (const std::string& file : allPaths("connection.xml"))
        if (auto found = loadGiftCodeService(file))
            return found;
    return std::nullopt;
}

}  // namespace

void exchangeCertificate::bind(Bindings& file) {
    file.member("returnBtn", m_returnBtn);
    file.member("sureBtn", m_sureBtn);
    file.member("editboxBg", m_editboxBg);
    file.button("returnCallback", leadTo(SCENE_HOME));
    file.button("nextStepCallback", [this] { exchangeButtonClicked(); });
}

// Stops before touching any bound member if the designer file can't be loaded. After that,
// m_editboxBg and m_sureBtn are used without a null check, so the file must supply both.
bool exchangeCertificate::init() {
    addBackground(*this);
    if (!loadDesignerFile(*this, "duijiang_ccbi"))
        return false;
    m_field = SCTextField::textFieldWithPlaceHolder(LocalizedText("inputExchangeCode"), "Thonburi", 30);
    m_field->setBgImg(client_res_config::GetInstance()->FindByKey("user_name_box_png"));
    m_field->setPosition(m_editboxBg->position() - Point{0, 15});
    m_field->setTextCompose(2);
    // The trimmed code decides, so a field that holds only spaces leaves the button disabled.
    m_field->setOnTextChanged([this] { m_sureBtn->setEnabled(!code().empty()); });
    m_sureBtn->setEnabled(false);
    addChild(m_field, 100);
    hearReplies(*this);
    return true;
}

std::string exchangeCertificate::code() const {
    return trimmed(m_field->getString());
}

// The tests go from cheap to costly, and nothing is sent until all have passed. A code of the
// wrong length is refused here with the same text as the service's noCode verdict.
void exchangeCertificate::exchangeButtonClicked() {
    m_field->closeIME();
    if (code().size() != kCodeLength)
        return showNotice(LocalizedText("exchange_code_error"));
    if (!SocketClient::GetInstance()->isOpen())  // the code would be used up, but its gift couldn't arrive
        return g_lander.askToConnectAgain();
    sendRequesetToWebServer();
}

// Starts two things that run side by side: a wait for the gift and the web request that asks for
// it. The gift and the web answer can come in either order, and m_hasGift tells
// requestWebServerCompleted which came first.
void exchangeCertificate::sendRequesetToWebServer() {
    const auto giftCodes = service();
    if (!giftCodes)
        return showNotice(LocalizedText("exchange_code_failed"));
    const std::string player = std::to_string(g_my_player_info.playerId),
                      server = std::to_string(loginState().CurrentServerId);
    // The signature is made from the raw code, while the address carries the escaped one. Player
    // and server must be the same strings in both.
    const std::string address = giftCodes->address + "?coupon=" + engine::escapedForAddress(code()) +
                                "&userid=" + player + "&socketurlid=" + server +
                                "&sin_key=" + giftCodes->sign(code(), player, server);
    // Must be cleared before each request. If it were still set from an earlier code, the answer
    // to this one would be ignored, even a refusal.
    m_hasGift = false;
    m_wait = WaitProgress::news(*this, {.show = [this](const Gained& gift) { showGift(gift.news()); }});
    // The request can outlast the page, so the callback holds a weak reference, which is null once
    // the page is gone. A plain pointer would dangle.
    const auto answered = [screen = Weak<exchangeCertificate>(this)](const HttpAnswer& answer) {
        if (screen && screen->isOnStage())  // the player may have left the page
            screen->requestWebServerCompleted(answer);
    };
    httpGet(address, nullptr, answered, kTimeout);
}

// Only a refusal or a failure ends the wait here. For example, a failed request with status 404
// shows exchange_code_failed, a good verdict leaves the wait running, and status 0 hands the
// matter to the wait.
void exchangeCertificate::requestWebServerCompleted(const HttpAnswer& answer) {
    // showGift has already ended the wait and told the player, so a late answer must not add a
    // second notice.
    if (m_hasGift)
        return;
    if (!answer.succeeded)
        logWarning("the request to the gift code service has failed: status %d, %s", answer.status,
                   answer.error);
    if (answer.status == 0 && m_wait)  // the answer may be lost although the code was used up
        return m_wait->showRealOutcome();
    const char* const refusal =
        answer.succeeded ? refusalFor(verdictOf(answer.body)) : "exchange_code_failed";
    if (!refusal)
        return;  // the gift will arrive over the game's connection
    stopWaiting();
    showNotice(LocalizedText(refusal));
}

// m_wait is a weak reference and may be null, either before the first request or after the wait
// has gone, so this can be called at any time.
void exchangeCertificate::stopWaiting() {
    if (m_wait)
        m_wait->end();
}

// Result 0 brings the gift's text. Any other result only ends the wait and shows no notice from
// here.
void exchangeCertificate::OnCouponRequestCallback(CouponResult& reply) {
    if (reply.result == 0)
        showGift(reply.message);
    else
        stopWaiting();
}

// Both the coupon reply and the wait's own news end here. The flag makes a web answer that comes
// afterwards count for nothing.
void exchangeCertificate::showGift(const std::string& message) {
    m_hasGift = true;
    stopWaiting();
    m_field->setString("");  // the code is used up
    showNotice(message);
}
