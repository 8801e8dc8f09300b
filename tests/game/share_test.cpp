// The game offers to share great moments with friends, and the shared text reaches the Java side.
#include "Classes/battle/Battle.h"
#include "Classes/core/JavaCall.h"
#include "Classes/core/hooks/SocialHooks.h"
#include "Classes/core/state/BattleState.h"
#include "Classes/core/state/ChatState.h"
#include "engine/window.h"
#include "share/include/PlayerLevelConfig.h"
#include "share/include/SocialConfig.h"
#include "tests/support/game_test.h"

// The tests ask the social hooks to offer an event and check whether the box appears, what it says
// and what reaches Java. The hook returns whether it makes the offer, and it declines events that
// were offered before or come at a bad moment. The result of sharing returns from Java through
// this function, which the first test binds itself. The other tests look at how the offer gets
// along with the pages after a battle and with a player who is writing.
extern "C" void Java_q_1nine_GameUtil_shareResult(JNIEnv*, jclass, jboolean, jstring);

namespace {

TEST_F(GameTest, AGreatMomentIsSharedOnce) {
    JNIEnv* const env = engine::javaEnvironment();
    // The signature stands for a boolean and a string as arguments and no return value. It must
    // match the Java declaration.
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
    // The offer has taken the keyboard, and typed text is added at the end of the proposed one.
    // The address follows only when the text is shared, so the mark stands before it below.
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
    // A single cancel must be enough, as the second offer has taken the place of the first and
    // does not lie on top of it.
    tap("Cancel");
    EXPECT_FALSE(sees("Tell your friends"));
    quit();
    comeHome();
    // This event was neither shared nor cancelled, only replaced. Having been offered is what
    // counts, and that must survive a restart.
    EXPECT_FALSE(socialHooks().share(kShareProgress, 30, "Mill"))
        << "each event may be offered only once, on any device";
    EXPECT_FALSE(socialHooks().share(kShareEquipUpgrade, 0, ""));
    EXPECT_FALSE(socialHooks().share(kShareLogin, 0, "")) << "a login may be offered only once a day";
}

// The offer covers the page after a battle until the player closes the offer; the next tap leads on.
TEST_F(GameTest, TheOfferToShareDelaysNoPage) {
    isAskedToShare = true;
    constexpr engine::Point kAnywhere{320, 900};
    constexpr int kLastOfTheMill = 10100605;
    comeHome();
    g_selected_battle_id = kLastOfTheMill;
    g_battle_info.battle_id = kLastOfTheMill;
    // Opens the page and passes through it as a player would. A tap while the offer is open must
    // not turn the page; after the cancel the next tap must.
    const auto goesOn = [&](SCENE_ID screen, SCENE_ID next) {
        JumpScene(screen);
        ASSERT_TRUE(untilScene(screen));
        for (int i = 0; i < 60; ++i)
            frame();
        // The page may need some taps before it makes the offer. The loop stops as soon as the
        // offer is there, and after three taps at the latest.
        for (int i = 0; i < 3 && !sees("Tell your friends"); ++i)
            fingers::tap(kAnywhere);
        ASSERT_TRUE(sees("Tell your friends"));
        fingers::tap(kAnywhere);
        EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), screen);
        tap("Cancel");
        fingers::tap(kAnywhere);
        EXPECT_TRUE(untilScene(next));
    };
    // The page calls this function when it is done, so it decides where the last tap leads.
    battleState().rewardFinished = [] { JumpScene(SCENE_MAP); };
    goesOn(SCENE_REWARD, SCENE_MAP);
    const PlayerLevelConfig& levels = *PlayerLevelConfig::GetInstance();
    g_my_player_info.level = 18;
    g_my_player_info.exp = levels.LevelToExp(18);
    // From 18 to 20 the player skips 19, and the offer must still come for the round level.
    g_battle_info.result.attr_update.exp = levels.LevelToExp(20);  // two levels at once
    // The copy of the player is taken after level and experience are set, since it serves as the
    // state before the battle.
    battleGains() = {.before = g_my_player_info};
    battleState().levelUpFinished = [] { JumpScene(SCENE_HOME); };
    goesOn(SCENE_LEVEL_UP, SCENE_HOME);
}

// The offer would take the keyboard from a message that the player is writing.
TEST_F(GameTest, NoOfferToShareInterruptsWriting) {
    isAskedToShare = true;
    comeHome();
    fingers::tap(chatState().buttonPlace + engine::Point{30, 30});
    tap("Write");
    ASSERT_TRUE(until([] { return engine::keyboardUser() != nullptr; }));
    engine::keyboardUser()->insertText("Good evening");
    // The refusal must not use up the event: the same one is accepted below, once the message has
    // been sent.
    EXPECT_FALSE(socialHooks().share(kShareProgress, 30, "Mill"));
    frame();
    tap("Send");
    ASSERT_TRUE(until([] { return !chatState().messages.empty(); }));
    // The text arrives whole, so the refused offer has not taken the keyboard away in between.
    EXPECT_EQ(chatState().messages.back().text, "Good evening");
    EXPECT_TRUE(socialHooks().share(kShareProgress, 30, "Mill"))
        << "the offer must come after the player has stopped writing";
}

}  // namespace
