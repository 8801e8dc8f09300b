// The device's services, provided by the Java side: one static method each. Without a Java environment, or if
// a class or method is missing, a call returns an empty result.
#pragma once

#include <optional>
#include <string>
#include <vector>

class JNIProxy {
public:
    JNIProxy() = delete;

    // --- device
    static int getScreenWidth();
    static int getScreenHeight();
    static std::string getDeviceID();
    static std::string getVersion();
    static bool updateVersion();  // true when the Java side takes over the client's update
    static std::string getBgPngName();
    static std::vector<std::string> traverseAssets();
    static int checkNetStatus();  // -1 without a Java environment

    // --- key-value store
    static bool isDBExist();
    static bool saveDatasToSqlite(const std::vector<std::string>& keys,
                                  const std::vector<std::string>& values);
    static bool saveDataToSqlite(const std::string& key, const std::string& value);
    static std::optional<std::string> readDataFromSqlite(const std::string& key);

    // --- web pages
    static void showWebView(const std::string& url, int x, int y, int width, int height);
    static void closeWebView();
    static void CallWebPage(const std::string& url);

    // --- platform account
    static bool IsThirdPartyPlatformLogin();
    static void LoginThirdPartyPlatform();
    static std::string GetThirdPartyPlatformUserUin(bool flag);
    static void SaveUserInfo(const std::string& accessToken, const std::string& userId,
                             const std::string& userName);
    static void setUserName(const std::string& name);
    static void setServerName(const std::string& name);
    static void createRole();
    static void levelUp(int level);
    static void otherMenu();
    static void EnterFeedBack();
    static void EnterAppBBS();

    // --- purchase
    static std::string formatPrice(float amount);
    static void PurchaseInThirdPartyPlatform(const std::string& order);
    static std::string getPayResult();
    static void setPayResult(const std::string& result);
    static void chuzhi();

    // --- rows that the device adds to the options list, whose first rows are the game's own
    static int numberOfCellsInTableView();
    static std::optional<std::string> tableCellStringAtIdx(int row);
    static std::optional<std::string> tableCellPicAtIdx(int row);
    static void tableCellTouched(int row);

    // --- sharing
    static bool hasWeibo();
    static bool isBindSinaWeibo();
    static void bindSinaWeibo();
    static void unBindSinaWeibo();
    static void ShareSinaWeibo(const std::string& text);
    static void shareFB(const std::string& text);
    static void startFBCommunity();

    // --- native text box
    static void showEditBox(double x, double y, const std::string& style, int color, int length);
    static void removeEditBox();
    static void setEdigBoxText(const std::string& text);
    static std::string getEditBoxText();
};

// Part of the fixed interface, though the game doesn't call them: `EnterFeedBack`, `EnterAppBBS`, `chuzhi`.
