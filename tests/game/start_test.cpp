// The Java side starts the game and draws its frames. On any thread it may ask for the player's name and
// level, or end the game.
#include <cstdlib>

#include "Classes/core/GameHelpers.h"
#include "Classes/core/JNIProxy.h"
#include "Classes/core/JavaCall.h"
#include "tests/support/game_test.h"

extern "C" {
// The test plays the Java side: it registers the game's native functions under their Java classes
// and then calls them through Java, as the launcher would. The fixture's constructor has to
// register them before the first call. One run goes through the whole life of the game: start,
// frames, questions from a second thread, a second start, and the end, after which runFrame
// answers false.
void Java_platform_Launcher_startRenderer(JNIEnv*, jclass, jint, jint);
jboolean Java_platform_Launcher_runFrame(JNIEnv*, jclass);
void Java_q_1nine_GameUtil_endDirector(JNIEnv*, jclass);
jstring Java_q_1nine_GameUtil_getRoleName(JNIEnv*, jclass);
jint Java_q_1nine_GameUtil_getRoleLevel(JNIEnv*, jclass);
}

namespace {

constexpr const char *kLauncher = "platform/Launcher", *kGame = "q_nine/GameUtil";

class StartTest : public GameTest {
protected:
    StartTest() {
        // SOURCE_FOLDER must end with a slash, since folder names are appended to it directly.
        const std::string home = testing::TempDir() + "game_test", source = SOURCE_FOLDER;
        ::setenv("GAME_HOME", (home + "/home").c_str(), 1);
        ::setenv("GAME_ASSETS", (home + "/assets:" + source + "assets:" + source + "build/art").c_str(), 1);
        offer(kLauncher, "startRenderer", "(II)V", Java_platform_Launcher_startRenderer);
        offer(kLauncher, "runFrame", "()Z", Java_platform_Launcher_runFrame);
        offer(kGame, "endDirector", "()V", Java_q_1nine_GameUtil_endDirector);
        offer(kGame, "getRoleName", "()Ljava/lang/String;", Java_q_1nine_GameUtil_getRoleName);
        offer(kGame, "getRoleLevel", "()I", Java_q_1nine_GameUtil_getRoleLevel);
        if (engine::director().hasEnded())
            engine::resetDirector();
    }
    // ASSERT needs a function that returns void, so it couldn't stand in the constructor itself.
    static void offer(const char* owner, const char* name, const char* signature, auto* function) {
        JNIEnv* const env = engine::javaEnvironment();
        JNINativeMethod method{const_cast<char*>(name), const_cast<char*>(signature),
                               reinterpret_cast<void*>(function)};
        ASSERT_EQ(env->RegisterNatives(engine::findJavaClass(env, owner), &method, 1), JNI_OK) << name;
    }
    // Stops at the first false, so the result is true only if the game still ran after the last
    // frame. A count of 0 gives true.
    static bool runFrames(int count) {
        bool runs = true;
        while (count-- > 0 && runs)
            runs = java::call<bool>(kLauncher, "runFrame");
        return runs;
    }
};

TEST_F(StartTest, JavaStartsReadsAndEndsTheGame) {
    java::call<void>(kLauncher, "startRenderer", 640, 1136);
    ASSERT_TRUE(runFrames(3));
    EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), SCENE_COVER);
    EXPECT_EQ(JNIProxy::readDataFromSqlite("ServerId_0_Team_4_Pos"), "-1")
        << "older settings were taken over";
    EXPECT_TRUE(GetShouldScreenRotate()) << "the screen may rotate until the player forbids it";
    const std::string home = std::getenv("GAME_HOME");
    for (const char* const folder : {"/data", "/Documents"})
        EXPECT_EQ(std::filesystem::status(home + folder).permissions(), std::filesystem::perms::owner_all)
            << folder;
    EXPECT_EQ(java::call<std::string>(kGame, "getRoleName"), "");

    // The name ends in a three-byte and a four-byte UTF-8 character. Java keeps the latter as two
    // chars, so a conversion that handles only shorter characters would fail here.
    g_my_player_info.name = "Ann \xE4\xB8\xAD\xF0\x9F\x98\x80";
    g_my_player_info.level = 12;
    runFrames(1);
    std::thread([] {
        EXPECT_EQ(java::call<std::string>(kGame, "getRoleName"), g_my_player_info.name);
        EXPECT_EQ(java::call<int>(kGame, "getRoleLevel"), 12);
    }).join();

    const engine::Layer* screen = GameSceneManager::SharedGameSceneManager()->GetCurrentSceneLayer();
    java::call<void>(kLauncher, "startRenderer", 640, 1136);  // as after a loss of the drawing context
    EXPECT_TRUE(runFrames(2));
    // The same layer shows that the second start kept the running scene and didn't build a new
    // one.
    EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneLayer(), screen);

    std::thread([] { java::call<void>(kGame, "endDirector"); }).join();
    EXPECT_FALSE(runFrames(3));
}

}  // namespace
