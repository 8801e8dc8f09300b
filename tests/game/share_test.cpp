// Events that are worth telling are offered, and what is shared reaches the Java side.
#include "Classes/core/JavaCall.h"
#include "Classes/core/hooks/SocialHooks.h"
#include "engine/window.h"
#include "share/include/SocialConfig.h"
#include "tests/support/game_test.h"

extern "C" void Java_q_1nine_GameUtil_shareResult(JNIEnv*, jclass, jboolean, jstring);

namespace {

TEST_F(GameTest, APlayerTellsHisFriends) {
    JNIEnv* const env = engine::javaEnvironment();
    JNINativeMethod result{const_cast<char*>("shareResult"), const_cast<char*>("(ZLjava/lang/String;)V"),
                           reinterpret_cast<void*>(Java_q_1nine_GameUtil_shareResult)};
    env->RegisterNatives(engine::findJavaClass(env, "q_nine/GameUtil"), &result, 1);
    isAskedToShare = true;
    comeHome();
    EXPECT_FALSE(socialHooks().share(kSharePlayerLevel, 11, "")) << "no round number";
    ASSERT_TRUE(socialHooks().share(kSharePlayerLevel, 20, ""));
    frame();
    EXPECT_TRUE(sees("I reached level 20. The dark is getting nervous."));
    ASSERT_NE(engine::keyboardUser(), nullptr);
    engine::keyboardUser()->insertText("!");
    tap("Share");
    EXPECT_EQ(java::call<std::string>("q_nine/JNIProxy", "sharedText"),
              "I reached level 20. The dark is getting nervous.! " + server.webAddress() + "/notice");
    EXPECT_TRUE(until([] { return sees(LocalizedText("share_success")); }));
    tap("Cancel");
    EXPECT_FALSE(sees("Tell your friends"));

    ASSERT_TRUE(socialHooks().share(kShareProgress, 30, "Mill"));
    frame();
    EXPECT_TRUE(sees("One step further towards the light! Mill"));
    ASSERT_TRUE(socialHooks().share(kShareEquipUpgrade, 0, "")) << "replaces the first";
    tap("Cancel");
    EXPECT_FALSE(sees("Tell your friends"));
    quit();
    comeHome();
    EXPECT_FALSE(socialHooks().share(kShareProgress, 30, "Mill")) << "once, on whatever device";
    EXPECT_FALSE(socialHooks().share(kShareEquipUpgrade, 0, ""));
    EXPECT_FALSE(socialHooks().share(kShareLogin, 0, "")) << "once a day";
}

}  // namespace
