// Calls between C++ and a real Java virtual machine.
#include <gtest/gtest.h>
#include <jni.h>

#include <filesystem>
#include <fstream>
#include <thread>

#include "Classes/core/JNIProxy.h"
#include "Classes/core/JavaCall.h"

namespace {

// One virtual machine serves the whole suite, because JNI doesn't support creating a second one in
// the same process. SetUpTestSuite() therefore starts it once, hands it to the engine, and the
// tests then call Java through JNIProxy or java::call. They also share the store in the folder
// "java_test", so what one test saves is there for those that run after it.
class JavaTest : public testing::Test {
protected:
    static void SetUpTestSuite() {
        const std::string home = testing::TempDir() + "java_test";
        // Data of an earlier run would make the check of isDBExist() below fail.
        std::filesystem::remove_all(home);
        std::filesystem::create_directories(home);
        std::ofstream(home + "/store.properties") << "a=\\u12";  // a damaged file is treated as missing
        // The options hold bare pointers into these strings, so the strings need names and must
        // live until the machine has been created.
        const std::string classes = "-Djava.class.path=" + std::string(BUILD_FOLDER) + "java/classes";
        const std::string folder = "-Dgame.home=" + home;
        // checkNetStatus() is expected to return the 1 that is set here.
        std::string network = "-Dgame.network=1", browser = "-Dgame.browser=true";
        std::string assets = "-Dgame.assets=" + std::string(SOURCE_FOLDER) + "java";
        JavaVMOption options[] = {{const_cast<char*>(classes.c_str()), nullptr},
                                  {const_cast<char*>(folder.c_str()), nullptr},
                                  {network.data(), nullptr},
                                  {browser.data(), nullptr},
                                  {assets.data(), nullptr}};
        // The 5 must equal the number of options above. JNI_FALSE makes the start fail on an
        // option that the machine doesn't know, instead of ignoring it.
        JavaVMInitArgs arguments{JNI_VERSION_1_8, 5, options, JNI_FALSE};
        JavaVM* machine = nullptr;
        JNIEnv* env = nullptr;
        ASSERT_EQ(JNI_CreateJavaVM(&machine, reinterpret_cast<void**>(&env), &arguments), JNI_OK);
        engine::setJavaMachine(machine);
        // On Android, FindClass in a thread started by native code sees only the system's classes.
        // A class of the game is therefore looked up here, in the thread that created the machine,
        // and its loader is kept.
        engine::rememberClassLoader(env, env->FindClass("q_nine/JNIProxy"));
        EXPECT_FALSE(JNIProxy::isDBExist());  // nothing has been saved yet
    }
};

}  // namespace

TEST_F(JavaTest, TextsOfAnyKindArriveUnchanged) {
    // The name mixes ASCII with a character of three and one of four bytes in UTF-8. The last is
    // the hard case: JNI's modified UTF-8 has no form of four bytes and writes two surrogates of
    // three bytes each, so a text passed on without conversion would be spoiled.
    const std::string name = "Ann \xE4\xB8\xAD\xF0\x9F\x98\x80";
    // Keys and values belong together by position: "a" gets "1" and "b" gets the name.
    EXPECT_TRUE(JNIProxy::saveDatasToSqlite({"a", "b"}, {"1", name}));
    EXPECT_TRUE(JNIProxy::isDBExist());
    EXPECT_EQ(std::filesystem::status(testing::TempDir() + "java_test/store.properties").permissions(),
              std::filesystem::perms::owner_read | std::filesystem::perms::owner_write)
        << "the file holds the login, so only its owner may read it";
    EXPECT_EQ(JNIProxy::readDataFromSqlite("b"), name);
    // A missing key or row gives nullopt, which callers can tell from an empty text.
    EXPECT_EQ(JNIProxy::readDataFromSqlite("c"), std::nullopt);
    EXPECT_EQ(JNIProxy::tableCellStringAtIdx(99), std::nullopt);
    EXPECT_GT(JNIProxy::traverseAssets().size(), 0u);
    EXPECT_EQ(JNIProxy::formatPrice(6.99f), "$6.99");
    EXPECT_EQ(JNIProxy::checkNetStatus(), 1);
}

// JNI looks methods up by name and signature at run time, so a mismatch shows only when the call
// is made. Most results are ignored here; what counts is that nothing is reported on stderr.
TEST_F(JavaTest, EveryOperationFindsItsMethod) {
    testing::internal::CaptureStderr();
    JNIProxy::getScreenWidth();
    JNIProxy::getScreenHeight();
    JNIProxy::getVersion();
    JNIProxy::updateVersion();
    JNIProxy::getBgPngName();
    JNIProxy::saveDataToSqlite("k", "v");
    JNIProxy::showWebView("http://127.0.0.1/", 48, 70, 461, 597);
    JNIProxy::closeWebView();
    JNIProxy::CallWebPage("http://127.0.0.1/");
    JNIProxy::IsThirdPartyPlatformLogin();
    JNIProxy::GetThirdPartyPlatformUserUin(true);
    JNIProxy::SaveUserInfo("x", "y", "z");
    JNIProxy::setUserName("n");
    JNIProxy::setServerName("n");
    JNIProxy::createRole();
    JNIProxy::levelUp(3);
    JNIProxy::otherMenu();
    JNIProxy::EnterFeedBack();
    JNIProxy::EnterAppBBS();
    JNIProxy::PurchaseInThirdPartyPlatform("order");
    JNIProxy::setPayResult("1");
    JNIProxy::chuzhi();
    JNIProxy::numberOfCellsInTableView();
    JNIProxy::tableCellPicAtIdx(0);
    JNIProxy::tableCellTouched(0);
    JNIProxy::hasWeibo();
    JNIProxy::isBindSinaWeibo();
    JNIProxy::unBindSinaWeibo();
    JNIProxy::ShareSinaWeibo("t");
    JNIProxy::shareFB("t");
    JNIProxy::startFBCommunity();
    // The order matters: the box is shown, filled and removed, and its text must still be readable
    // afterwards.
    JNIProxy::showEditBox(0.8, 0.1, "box", -1, 64);
    JNIProxy::setEdigBoxText("typed");
    JNIProxy::removeEditBox();
    // This ends the capture. The checks print the log on failure, since it was kept from the
    // console.
    const std::string log = testing::internal::GetCapturedStderr();
    EXPECT_EQ(log.find("Exception"), std::string::npos) << log;
    EXPECT_EQ(log.find("NoSuchMethod"), std::string::npos) << log;
    EXPECT_EQ(JNIProxy::getPayResult(), "1");
    EXPECT_EQ(JNIProxy::getEditBoxText(), "typed");
}

// Three kinds of failure come first: an unknown class, an unknown method and a Java exception.
// Each gives 0. An exception left pending would forbid most further JNI calls, so the 42 at the
// end shows that each failure was cleared.
TEST_F(JavaTest, AFailedCallDoesntAffectTheNextOne) {
    EXPECT_EQ(java::call<int>("q_nine/Nowhere", "nothing"), 0);
    EXPECT_EQ(java::call<int>("q_nine/JNIProxy", "noSuchMethod"), 0);
    EXPECT_EQ(java::call<int>("java/lang/Integer", "parseInt", std::string("no number")), 0);
    EXPECT_EQ(java::call<int>("java/lang/Integer", "parseInt", std::string("42")), 42);
}

TEST_F(JavaTest, CallsWorkOnAnyThread) {
    std::string id, again;
    // A JNIEnv is valid in one thread only, and a new thread isn't attached to the machine, so the
    // call can't reuse what the main thread has. Each thread is joined before the next step, so
    // the strings need no lock.
    std::thread([&] { id = JNIProxy::getDeviceID(); }).join();
    std::thread([&] { again = JNIProxy::getDeviceID(); }).join();
    EXPECT_EQ(id.size(), 36u);
    EXPECT_EQ(id, again);
}
