// The device's services, provided by the Java side.
#include "Classes/core/JNIProxy.h"

#include "Classes/core/JavaCall.h"
#include "engine/base/log.h"

namespace {

// Forwards each call to a static-looking C++ method on to Java and converts the answer. Two Java
// classes take part: `ask` addresses the game's own `JNIProxy`, `askPlatform` the `JNIProxy2` in
// the engine's package. Methods are found by name at run time, so a wrong name or class isn't
// noticed when compiling. No state is kept here.
const std::string kPlatformClass = std::string(engine::kPlatformPackage) + "/JNIProxy2";

// `R` has to fit what the Java method returns. It is void by default, so calls without an answer
// can leave it out.
template <class R = void, class... A>
R ask(const char* method, const A&... arguments) {
    return java::call<R>("q_nine/JNIProxy", method, arguments...);
}

template <class R = void, class... A>
R askPlatform(const char* method, const A&... arguments) {
    return java::call<R>(kPlatformClass.c_str(), method, arguments...);
}

using Text = std::string;
using MaybeText = std::optional<std::string>;

}  // namespace

// clang-format off
int JNIProxy::getScreenWidth() { return ask<int>("getScreenWidth"); }
int JNIProxy::getScreenHeight() { return ask<int>("getScreenHeight"); }
Text JNIProxy::getDeviceID() { return ask<Text>("getDeviceID"); }
Text JNIProxy::getVersion() { return ask<Text>("getVersion"); }
// The Java method has another name than the C++ one. The same goes for
// `IsThirdPartyPlatformLogin`, `chuzhi` and others below, so search for the quoted name on the
// Java side.
bool JNIProxy::updateVersion() { return ask<bool>("checkVersion"); }
Text JNIProxy::getBgPngName() { return ask<Text>("getBgPngName"); }
std::vector<Text> JNIProxy::traverseAssets() { return askPlatform<java::Texts>("traverseAssets"); }

bool JNIProxy::isDBExist() { return ask<bool>("isDBExist"); }
bool JNIProxy::saveDataToSqlite(const Text& key, const Text& value) { return ask<bool>("saveDataToSqlite", key, value); }
// Optional, so that a missing value can be told from an empty text.
MaybeText JNIProxy::readDataFromSqlite(const Text& key) { return ask<MaybeText>("readDataFromSqlite", key); }

void JNIProxy::closeWebView() { ask("closeWebView"); }
void JNIProxy::CallWebPage(const Text& url) { ask("CallWebPage", url); }

bool JNIProxy::IsThirdPartyPlatformLogin() { return ask<bool>("isLogin"); }
void JNIProxy::LoginThirdPartyPlatform() { ask("login"); }
Text JNIProxy::GetThirdPartyPlatformUserUin(bool flag) { return ask<Text>("GetThirdPartyPlatformUserUin", flag); }
void JNIProxy::setUserName(const Text& name) { askPlatform("setUserName", name); }
void JNIProxy::setServerName(const Text& name) { askPlatform("setServerName", name); }
void JNIProxy::createRole() { ask("createRole"); }
void JNIProxy::levelUp(int level) { ask("levelUp", level); }
void JNIProxy::otherMenu() { ask("otherMenu"); }
void JNIProxy::EnterFeedBack() { ask("enterFeedBack"); }
void JNIProxy::EnterAppBBS() { ask("enterAppBBS"); }

Text JNIProxy::formatPrice(float amount) { return ask<Text>("formatPrice", amount); }
void JNIProxy::PurchaseInThirdPartyPlatform(const Text& order) { ask("purchaseInThirdPlatform", order); }
Text JNIProxy::getPayResult() { return ask<Text>("getPayResult"); }
void JNIProxy::setPayResult(const Text& result) { ask("setPayResult", result); }
void JNIProxy::chuzhi() { ask("zephMorePay"); }

int JNIProxy::numberOfCellsInTableView() { return ask<int>("numberOfCellsInTableView"); }
// An empty optional stands for a row without a text, which differs from an empty text; the picture
// below works the same way.
MaybeText JNIProxy::tableCellStringAtIdx(int row) { return ask<MaybeText>("tableCellStringAtIdx", row); }
MaybeText JNIProxy::tableCellPicAtIdx(int row) { return ask<MaybeText>("tableCellPicAtIdx", row); }
void JNIProxy::tableCellTouched(int row) { ask("tableCellTouched", row); }

bool JNIProxy::hasWeibo() { return ask<bool>("hasWeibo"); }
bool JNIProxy::isBindSinaWeibo() { return ask<bool>("isBindSinaWeibo"); }
void JNIProxy::bindSinaWeibo() { ask("bindSinaWeibo"); }
void JNIProxy::unBindSinaWeibo() { ask("unBindSinaWeibo"); }
void JNIProxy::ShareSinaWeibo(const Text& text) { ask("shareSinaWeibo", text); }
void JNIProxy::shareFB(const Text& text) { ask("shareFB", text); }
void JNIProxy::startFBCommunity() { ask("startFBCommunity"); }

void JNIProxy::removeEditBox() { ask("removeEditBox"); }
// The spelling is part of the Java method's name, so it can only be changed on both sides
// together.
void JNIProxy::setEdigBoxText(const Text& text) { ask("setEdigBoxText", text); }
Text JNIProxy::getEditBoxText() { return ask<Text>("getEditBoxText"); }
// clang-format on

int JNIProxy::checkNetStatus() {
    // -1: without a Java side, the network's state is unknown
    return engine::javaEnvironment() ? askPlatform<int>("checkNetStatus") : -1;
}

bool JNIProxy::saveDatasToSqlite(const std::vector<Text>& keys, const std::vector<Text>& values) {
    // Hands over both lists in one call, where `saveDataToSqlite` needs a call for each pair.
    return ask<bool>("saveDatasToSqlite", keys, values);
}

void JNIProxy::showWebView(const Text& url, int x, int y, int width, int height) {
    // Java gets a single string: for x 0, y 10, width 300 and height 200 the address is followed
    // by ",,0,,10,,300,,200". The address is joined outside `formatText`, so percent signs in it
    // aren't taken for format codes.
    ask("showWebView", url + engine::formatText(",,%d,,%d,,%d,,%d", x, y, width, height));
}

void JNIProxy::SaveUserInfo(const Text& accessToken, const Text& userId, const Text& userName) {
    engine::logInfo("call jni save user info");
    // Joined into one string in the order token, id, name, so the order and the ",," must match
    // what Java expects. The log line above leaves the values out.
    ask("saveUserInfo", accessToken + ",," + userId + ",," + userName);
}

void JNIProxy::showEditBox(double x, double y, const Text& style, int color, int length) {
    ask("showEditBox", x, y, style, color, length);
}
