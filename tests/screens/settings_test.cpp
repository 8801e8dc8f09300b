// Broadcasts that run over the screens.
#include "engine/settings.h"
#include "Classes/core/state/ChatState.h"
#include "Classes/screens/settings/Announcement.h"
#include "Classes/screens/settings/BroadcastText.h"
#include "Classes/screens/social/ChatHelper.h"
#include "tests/support/screen_test.h"

namespace {

// Broadcasts arrive as a server reply, enter the chat's messages and run over the screen one at a
// time. The constructor registers the chat and the marquee, which must happen before the first
// reply. Announcement is a single object that keeps waiting and running texts across scenes, so
// the destructor clears it for the next test. The tests find a text by looking for its label in
// the running scene.
class MarqueeTest : public ScreenTest {
protected:
    MarqueeTest() {
        ChatHelper::registerOwner();
        registerMarquee();
    }
    ~MarqueeTest() override { Announcement::GetInstance()->clearAllData(); }

    static OneBroadcast words(std::string text, std::uint16_t priority = 1) {
        return {.text = std::move(text), .priority = priority, .kind = 4};
    }
    void broadcast(std::vector<OneBroadcast> news) {
        answer(e_command::broadcasts, Broadcasts{.broadcasts = std::move(news)});
    }
    // A text that isn't on the screen gets a place far to the left, so a comparison with a real
    // place fails.
    static float placeOf(const std::string& text) {
        float x = -10'000;
        sight::visit(*engine::director().runningScene(), [&](engine::Node& node) {
            if (const auto* label = dynamic_cast<engine::Label*>(&node); label && label->text() == text)
                x = node.toWorld(engine::Point{}).x;
        });
        return x;
    }
};

TEST_F(MarqueeTest, TheMostImportantComesFirstAndTheNextAtOnce) {
    show(SCENE_SETTINGS);
    broadcast({});
    EXPECT_TRUE(chatState().messages.empty());
    broadcast({words("small", 1), {.text = "odd", .kind = 99}, words("great", 5)});
    EXPECT_EQ(chatState().messages.size(), 2u);  // a broadcast of an unknown kind adds none
    // "great" arrived last but has priority 5 against 1.
    play(0.1);
    EXPECT_TRUE(sight::sees("great"));
    EXPECT_FALSE(sight::sees("small"));
    // Long enough for one short text to cross the screen. The next must already be visible then,
    // without a pause.
    play(12);
    EXPECT_FALSE(sight::sees("great"));
    EXPECT_TRUE(sight::sees("small"));
    play(12);
    EXPECT_FALSE(Announcement::GetInstance()->isShowing());
}

TEST_F(MarqueeTest, ABroadcastContinuesOnTheNextScreenThatShowsThem) {
    show(SCENE_SETTINGS);
    broadcast({words("on its way")});
    play(4);
    const float before = placeOf("on its way");
    JumpScene(SCENE_MY_CARDS);
    play(1);
    EXPECT_FALSE(sight::sees("on its way")) << "this page shows no broadcasts";
    JumpScene(SCENE_SETTINGS);
    play(0.05);
    // The text waited while the other page was open. The tolerance covers the little way it moves
    // in 0.05 seconds.
    EXPECT_NEAR(placeOf("on its way"), before, 10);

    // Another scene replaces the page, without the scene manager.
    engine::director().run(engine::create<engine::Scene>());
    play(1);
    show(SCENE_SETTINGS);
    EXPECT_TRUE(sight::sees("on its way"));
    Announcement::GetInstance()->clearAllData();
    show(SCENE_SETTINGS);
    EXPECT_FALSE(sight::sees("on its way"));
}

TEST_F(MarqueeTest, AnyTextIsOneLine) {
    const auto widthOf = [](const std::string& text) { return makeMarkedLine(text)->contentSize().width; };
    // One piece each for "a", the coloured "b" and "c". Broken or unknown markup, below, leaves a
    // single piece.
    EXPECT_EQ(makeMarkedLine("a<font color=\"#ff0000\">b</font>c")->children().size(), 3u);
    for (const char* odd : {"<font color=\"#12", "<font color=\"#zzzzzz\">", "< & %s %n \xff", "<font>"})
        EXPECT_EQ(makeMarkedLine(odd)->children().size(), 1u) << odd;
    EXPECT_EQ(makeMarkedLine("")->children().size(), 0u);
    EXPECT_LT(makeMarkedLine("one\ntwo\r\nthree")->contentSize().height, 40);
    EXPECT_GT(widthOf(std::string(20'000, 'm')), 100'000);
    EXPECT_EQ(getDisplayPureTextWithBrocast({.text = "x", .kind = 1, .configId = 7}), "");
    // The text must come back unchanged, so it may not pass through a formatting function.
    EXPECT_EQ(getDisplayPureTextWithBrocast(words("%s%n 100%")), "%s%n 100%");
}

}  // namespace
