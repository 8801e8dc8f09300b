// Options and settings, with the rows that the device adds; renaming; and broadcasts of players' successes.
#include "Classes/core/GameHelpers.h"
#include "Classes/core/JNIProxy.h"
#include "Classes/screens/settings/Announcement.h"
#include "Classes/ui/RowList.h"
#include "engine/audio.h"
#include "localserver/News.h"
#include "tests/support/game_test.h"

// The tests touch rows by their visible text and check the effect in the audio, the display
// quality or the next screen. A restart in between shows which settings are saved. Java calls
// these two functions, so the fixture binds them to their Java class before a test runs. The
// remaining tests follow a rename without enough gems, an account connected through the device,
// and a broadcast that outlasts a change of screen.
extern "C" void Java_q_1nine_GameUtil_showSocialShare(JNIEnv*, jclass);
extern "C" void Java_q_1nine_GameUtil_bindSinaWeiboResult(JNIEnv*, jclass, jboolean);

namespace {

class SettingsTest : public GameTest {
protected:
    // The signatures must match the Java declarations: ()V takes nothing, (Z)V takes a boolean,
    // and both return nothing. The last argument of RegisterNatives is the number of entries in
    // the table.
    SettingsTest() {
        JNIEnv* const env = engine::javaEnvironment();
        JNINativeMethod calls[] = {{const_cast<char*>("showSocialShare"), const_cast<char*>("()V"),
                                    reinterpret_cast<void*>(Java_q_1nine_GameUtil_showSocialShare)},
                                   {const_cast<char*>("bindSinaWeiboResult"), const_cast<char*>("(Z)V"),
                                    reinterpret_cast<void*>(Java_q_1nine_GameUtil_bindSinaWeiboResult)}};
        env->RegisterNatives(engine::findJavaClass(env, "q_nine/GameUtil"), calls, 2);
    }
    // Waits until the text is there and the list takes touches, as a tap before that would be
    // lost. Then it taps the label whose whole text is equal, so part of a row's text is not
    // enough.
    static void touchRow(const std::string& text) {
        ASSERT_TRUE(
            until([&] { return sight::sees(text) && sight::find<RowList>()->table()->getCanControl(); }));
        sight::visit(*engine::director().runningScene(), [&](engine::Node& node) {
            if (auto* label = dynamic_cast<engine::Label*>(&node); label && label->text() == text)
                fingers::tap(node);
        });
    }
};

TEST_F(SettingsTest, SwitchesTakeEffectAtOnceAndAreKept) {
    comeHome();
    JumpScene(SCENE_OPTIONS);
    touchRow("Settings");
    ASSERT_TRUE(untilScene(SCENE_SETTINGS));
    // The quality starts at 2, so both values below are real changes.
    EXPECT_EQ(GetCustomDisplayQuality(), 2);
    touchRow("Music");
    EXPECT_EQ(engine::audio().musicVolume(), 0);
    touchRow("Rich skill effects");
    EXPECT_EQ(GetCustomDisplayQuality(), 1);
    touchRow("Fewer skill effects");
    EXPECT_EQ(GetCustomDisplayQuality(), 3);
    quit();
    comeHome();
    EXPECT_EQ(engine::audio().musicVolume(), 0);
    // Switching off the music must leave the effects alone.
    EXPECT_EQ(engine::audio().effectsVolume(), 1);
    EXPECT_EQ(GetCustomDisplayQuality(), 3);
    JumpScene(SCENE_SETTINGS);
    // The same row switches the music on again, which shows that the saved state was loaded into
    // the switch too.
    touchRow("Music");
    EXPECT_EQ(engine::audio().musicVolume(), 1);
}

TEST_F(SettingsTest, ARenameWithoutGemsOffersSomeOrLeadsBack) {
    comeHomeWith({.level = 10, .gems = 1, .cards = {{153048, 30}}});
    g_canChangeName = false;  // the free change of the name is used up
    fingers::tap({200, 1080});
    tap("Rename");
    ASSERT_TRUE(until([] { return sees(LocalizedText("TokenRenameTokenNotEnoughErr")); }));
    tap(LocalizedText("alertview_cancel"));
    // Cancelling leads back to the rename box, so its button can be tapped again without opening
    // the box anew.
    tap("Rename");
    tap(LocalizedText("goToBuy"));
    EXPECT_TRUE(untilScene(SCENE_RECHARGE));
}

TEST_F(SettingsTest, ASocialAccountIsConnectedAndDisconnected) {
    comeHome();
    JumpScene(SCENE_OPTIONS);
    ASSERT_TRUE(until([] { return sees("Write to us"); }));
    // Reports the touch of a row by its index, in place of the Java side. The box with the social
    // accounts must open.
    JNIProxy::tableCellTouched(4);
    ASSERT_TRUE(until([] { return sees("Not connected"); }));
    tap("Weibo");
    // The result arrives through the function bound in the constructor, so the text may change
    // some frames later.
    EXPECT_TRUE(until([] { return sees("Connected"); }));
    tap("Weibo");
    EXPECT_TRUE(until([] { return sees("Not connected"); }));
    tap("Tencent");
    EXPECT_TRUE(sees(LocalizedText("alertview_system_not_open")));
    // A tap beside the box closes it.
    fingers::tap(engine::Point{320, 150});
    frame();
    EXPECT_FALSE(sees("Not connected"));
    touchRow("Guide");  // with the box closed, the list takes touches again
}

TEST_F(SettingsTest, ABroadcastStaysWhenTheScreenChanges) {
    comeHome();
    announceAnything(*server.world());
    EXPECT_TRUE(until([] { return Announcement::GetInstance()->isShowing(); }));
    JumpScene(SCENE_STORE);
    // The frames let the change of screen happen before the broadcast is looked for again.
    frame();
    frame();
    EXPECT_TRUE(Announcement::GetInstance()->isShowing());
}

}  // namespace
