// The guide scrolls to its articles, the opening film goes on by taps, and each starting hero has a battle.
#include "Classes/core/state/LoginState.h"
#include "Classes/screens/battle/ReplayBattleScene.h"
#include "Classes/screens/tutorial/FresherStages.h"
#include "Classes/screens/tutorial/StartCinema.h"
#include "Classes/ui/Q9_ScrollView.h"
#include "tests/support/screen_test.h"

namespace {

// Taps and drags through the guide and the opening film, and loads the tutorial battle of each
// starting hero. The guide's constructor opens the article page; topic() finds a button by its
// label, tap() presses it and lets half a second pass, and offset() then reads where the page
// stands. Places are compared exactly, so the scrolling has to be over before offset() is read.
// The film runs on a scene that the test builds itself.
struct GuideTest : ScreenTest {
    GuideTest() { show(SCENE_GUIDE_ARTICLE); }
    static SCENE_ID scene() { return GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(); }
    static float offset() { return sight::find<Q9_ScrollView>()->offset().y; }
    // Only a label whose parent is a control button counts, so the same words in a headline are
    // passed over. The result is null if no button carries the text.
    static engine::Node* topic(const std::string& text) {
        engine::Node* found = nullptr;
        sight::visit(*engine::director().runningScene(), [&](engine::Node& node) {
            auto* const label = dynamic_cast<engine::Label*>(&node);
            if (label && label->text() == text && dynamic_cast<engine::ControlButton*>(label->parent()))
                found = label->parent();
        });
        return found;
    }
    static void tap(engine::Node* button) {
        ASSERT_NE(button, nullptr);
        fingers::tap(*button);
        play(0.5);
    }
};

TEST_F(GuideTest, TopicsScrollToTheirArticles) {
    // The offset is lowest at the top and rises towards 0 on the way down, so kTop + 100 lies 100
    // points further down the page.
    constexpr float kTop = -3906;
    EXPECT_EQ(offset(), kTop);
    const auto showTopics = [] {
        sight::find<Q9_ScrollView>()->setOffset({0, kTop + 100});  // scrolls to the last topics
        play(0.1);
    };
    showTopics();
    for (const auto& [name, place] : std::map<std::string, float>{
             {"Hero types", -3177}, {"Fragments", -2235}, {"The store", -1025}, {"Stronger gear", -10}}) {
        tap(topic(name));
        EXPECT_EQ(offset(), place) << name;
        tap(topic("Hero skills"));
        EXPECT_EQ(offset(), place) << "a button scrolled out of sight must not take taps";
        showTopics();
    }
}

TEST_F(GuideTest, EveryArticleLeadsBackToTheTop) {
    tap(topic("Hero types"));
    engine::ControlButton* up = nullptr;
    const auto* const page = sight::find<Q9_ScrollView>();
    sight::visit(*engine::director().runningScene(), [&](engine::Node& node) {
        auto* const button = dynamic_cast<engine::ControlButton*>(&node);
        // The page's frame decides between buttons of the same size: only one whose centre, (48,
        // 28) in a button of 96 by 56, is in sight can be taken.
        if (button && button->contentSize() == Size{96, 56} &&
            page->getFrameRect().contains(button->toWorld(Point{48, 28})))
            up = button;
    });
    tap(up);
    EXPECT_EQ(offset(), -3906);
}

struct CinemaTest : ScreenTest {};

TEST_F(CinemaTest, EveryStartingHeroHasABattle) {
    for (const int starter : {111014, 111200, 112036, 112201, 113076}) {
        const int hero = getOriginalLeaderConfig(getTutorialLeaderConfig(starter));
        const BattleProgress battle = LoadBattleProgressFromFile(formatText("tutorial_%d_4_10_1.wv", hero));
        EXPECT_GT(battle.rounds.size(), 1u) << hero;
    }
}

TEST_F(CinemaTest, ThirteenTapsLeadToTheChoiceOfAHero) {
    const auto scene = create<Scene>();
    scene->addChild(create<StartCinema>());
    director().replace(scene);
    play(4);
    const auto shown = [] {
        // Only sprites wider than 400 count as pictures of the film, and one has to be left after
        // each tap.
        int count = 0;
        sight::visit(*director().runningScene(), [&count](Node& node) {
            count += dynamic_cast<Sprite*>(&node) && node.contentSize().width > 400;
        });
        return count;
    };
    for (int press = 1; press <= 12; ++press) {
        fingers::tap(Point{320, 300});
        play(5);
        EXPECT_EQ(shown(), 1) << press;
        EXPECT_NE(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), SCENE_CHOOSE_ROLE);
    }
    fingers::tap(Point{320, 300});
    play(0.5);
    EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), SCENE_CHOOSE_ROLE);

    const int before = loginState().selectRoleId;
    fingers::drag({200, 600}, {400, 600});
    // The choice changes with the drag itself; the two seconds that follow must not turn the ring
    // on to another hero.
    const int chosen = loginState().selectRoleId;
    EXPECT_NE(chosen, before) << "the hero that the ring turns to";
    play(2);
    EXPECT_EQ(loginState().selectRoleId, chosen);
}

}  // namespace
