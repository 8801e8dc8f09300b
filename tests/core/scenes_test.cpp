// Changes of the screen: locked screens, "back", stories, transitions; and helpers for files, texts and days.
#include <filesystem>

#include "Classes/core/FileHelpers.h"
#include "Classes/core/GameSceneManager.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/ServerRecord.h"
#include "Classes/core/TextHelpers.h"
#include "Classes/core/hooks/EventHooks.h"
#include "Classes/core/hooks/GuideHooks.h"
#include "Classes/core/state/State.h"
#include "Classes/core/state/Stay.h"
#include "Classes/core/state/TaskState.h"
#include "engine/transition.h"
#include "share/include/LocaleConfig.h"
#include "share/include/TaskConfig.h"
#include "tests/support/stage.h"
#include "tests/support/table_file.h"

namespace {

// Carries no content, so the tests tell screens apart by the manager's current scene id.
struct Screen : Layer {};
const std::function<Ref<Layer>()> kMake = [] { return Ref<Layer>(create<Screen>()); };
// An empty std::function: the SCENE_MAP row has an id but nothing that could make its screen.
const std::function<Ref<Layer>()> kLater;
// The skills row asks for level 8 and names the text key "locked". The fixture starts the player
// at level 7, one too low, so a refusal shows the text "Level 8".
const SceneRow kTable[] = {{SCENE_COVER, "A", kMake},
                           {SCENE_HOME, "B", kMake, SceneRow::framed},
                           {SCENE_SKILLS, "C", kMake, SceneRow::bare, {}, nullptr, 8, "locked"},
                           {SCENE_MAP, "D", kLater},
                           {SCENE_STORY, "E", kMake},
                           {SCENE_PVE_BATTLE, "G", kMake},
                           {SCENE_REPLAY, "H", kMake},
                           {SCENE_LOTTERY_RESULT, "I", kMake},
                           {SCENE_LOADING, "F", [] { return Ref<Layer>(create<LoadingScene>()); }}};

constexpr SCENE_ID kBeginnings[] = {SCENE_COVER, SCENE_HOME};

// Installs a table, texts and hooks in objects that outlive one test. The hooks capture `this`, so
// the destructor must empty them before the fixture's members are gone.
class ScenesTest : public StageTest {
protected:
    ScenesTest() {
        setWritablePath(testing::TempDir() + "player/files/");
        GameSceneManager::CleanSharedOne();
        GameSceneManager::setTable(kTable, kBeginnings);
        ServerRecord::GetInstance()->clear();
        LocaleConfig::GetInstance()->LoadConfig(tableFile(
            R"(<t key="locked" value="Level 8"/><t key="alertview_system_not_open" value="Soon"/>)"));
        uiHooks().toast = [this](const std::string& text, int) { toasts.push_back(text); };
        // Hands the screen back unchanged and counts the call. Of the rows in kTable, only
        // SCENE_HOME is marked as framed.
        uiHooks().frameScreen = [this](Ref<Layer> screen, FrameParts) {
            ++frames;
            return screen;
        };
        guideHooks().setStoryStage = [this](int stage) { story = stage; };
        g_my_player_info = {.level = 7};
    }
    ~ScenesTest() override {
        uiHooks().toast = nullptr;
        uiHooks().frameScreen = nullptr;
        guideHooks().setStoryStage = nullptr;
        GameSceneManager::CleanSharedOne();
        GameSceneManager::setTable({});
        g_my_player_info = {};
    }
    // Asks for a screen, lets 0.1 s of frames pass so that the change can happen, and returns the
    // screen that is current then. After a refusal this is the old screen, not `id`.
    SCENE_ID go(SCENE_ID id) {
        JumpScene(id);
        play(0.1);
        return GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID();
    }

    std::vector<std::string> toasts;
    // The story starts at -1, so that a reported stage 0 differs from no report.
    int frames = 0, story = -1;

private:
    TableSet m_tables;
    // Must stay below m_tables: members are built in the order of declaration, and this one takes
    // a reference to the other. It is also destroyed first.
    TableSet::Use m_use{m_tables};
};

TEST_F(ScenesTest, ScreensOpenWhenTheyMay) {
    EXPECT_EQ(go(SCENE_COVER), SCENE_COVER);
    EXPECT_EQ(go(SCENE_HOME), SCENE_HOME);
    EXPECT_EQ(frames, 1);
    // Level 7 is below the 8 of the row, so the player stays at home and gets the toast.
    EXPECT_EQ(go(SCENE_SKILLS), SCENE_HOME);
    EXPECT_EQ(toasts, std::vector<std::string>{"Level 8"});
    toasts.clear();
    EXPECT_EQ(go(SCENE_MAP), SCENE_HOME) << "not built yet";
    LoadingScene::SetNextScene(SCENE_MAP);
    EXPECT_EQ(go(SCENE_LOADING), SCENE_HOME) << "the loading screen must not open it either";
    // One toast comes from the direct jump to the map, the other from the loading screen that had
    // the map as its next scene.
    EXPECT_EQ(toasts, (std::vector<std::string>{"Soon", "Soon"}));

    GameSceneManager::SharedGameSceneManager()->BackToLastScene();
    play(0.1);
    EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), SCENE_HOME)
        << "going back without a history must lead home";
    LoadingScene::SetNextScene(SCENE_HOME);
    // The loading screen is still current after the 0.1 s of go(). Within the next 0.4 s it must
    // lead on to home.
    EXPECT_EQ(go(SCENE_LOADING), SCENE_LOADING);
    play(0.4);
    EXPECT_EQ(GameSceneManager::SharedGameSceneManager()->GetCurrentSceneID(), SCENE_HOME);
}

TEST_F(ScenesTest, AfterALogoutTheOldPageOpensNoOther) {
    go(SCENE_HOME);
    // Plain JumpScene() plays no frame, so the jump to the title is still pending when go() asks
    // for the story. That second request must lose. Once the title is shown, the same request
    // works.
    JumpScene(SCENE_COVER);
    EXPECT_EQ(go(SCENE_STORY), SCENE_COVER);
    EXPECT_EQ(go(SCENE_STORY), SCENE_STORY) << "the title itself opens pages";
}

// Tries sequences of three pages out of four, with a choice made on each page. Some sequences visit a page
// twice.
TEST_F(ScenesTest, BackLeadsTheSameWayInReverse) {
    // Pages in kStart begin a new way back; those in kStory are left out of it. Both lists go to
    // setTable() beside the rows.
    constexpr SCENE_ID kPages[] = {SCENE_MY_CARDS, SCENE_CARD_INFO, SCENE_DECOMPOSE, SCENE_VIP};
    constexpr SCENE_ID kStart[] = {SCENE_HOME, SCENE_STORE}, kStory[] = {SCENE_STORY};
    std::vector<SceneRow> rows = {
        {SCENE_HOME, "", kMake}, {SCENE_STORE, "", kMake}, {SCENE_STORY, "", kMake}};
    for (const SCENE_ID page : kPages)
        rows.push_back({page, "", kMake});
    GameSceneManager::setTable(rows, kStart, kStory);
    GameSceneManager& scenes = *GameSceneManager::SharedGameSceneManager();
    // Two remembered numbers, kept apart by their tag types. The references are taken once and
    // read again after changes of the screen, so the values must be swapped in place.
    int &ticked = place<int, struct Ticked>(), &chosen = stay<int, struct Chosen>();
    using Visits = std::vector<std::pair<SCENE_ID, int>>;
    // Goes back until home is reached and notes each page on arrival with its restored number. The
    // page where it starts isn't noted, home is the last entry, and a start at home gives an empty
    // list.
    const auto wayBack = [&] {
        Visits seen;
        while (scenes.GetCurrentSceneID() != SCENE_HOME) {
            scenes.goBack();
            play(0.1);
            seen.emplace_back(scenes.GetCurrentSceneID(), ticked);
            EXPECT_EQ(chosen, ticked);
        }
        return seen;
    };
    for (const SCENE_ID first : kPages)
        for (const SCENE_ID second : kPages)
            for (const SCENE_ID third : kPages) {
                // A page can't follow itself, but the first may return as the third. This leaves 4
                // * 3 * 3 = 36 sequences.
                if (first == second || second == third)
                    continue;
                Visits way;
                ticked = 0;
                for (const SCENE_ID page : {SCENE_HOME, first, second, third}) {
                    go(page);
                    EXPECT_EQ(chosen, 0) << "a new visit must begin without the old choice";
                    // The size grows with the visits: home gets 0, the first page 1, the second 2,
                    // the third 3.
                    ticked = chosen = static_cast<int>(way.size());
                    // Inserting in front puts the newest visit first, as going back meets them.
                    // Without the page that is open at the end, the expected way is second with 2,
                    // first with 1, home with 0.
                    way.insert(way.begin(), {page, ticked});
                }
                way.erase(way.begin());
                EXPECT_EQ(wayBack(), way) << first << ", " << second << ", " << third;
            }

    // Starts at home, where wayBack() ended. After 40 jumps between two pages, the way back is
    // just SCENE_VIP and home.
    for (int i = 0; i < 20; ++i) {
        go(SCENE_VIP);
        go(SCENE_MY_CARDS);
    }
    EXPECT_EQ(wayBack().size(), 2u) << "a loop must be dropped from the history";
    go(SCENE_VIP);
    go(SCENE_STORY);
    go(SCENE_MY_CARDS);
    EXPECT_EQ(scenes.pageBefore(), SCENE_VIP) << "going back must not lead to a story";
    // The store is a beginning, so the cards and SCENE_VIP drop out of the history, and home comes
    // directly before it.
    go(SCENE_STORE);
    EXPECT_EQ(scenes.pageBefore(), SCENE_HOME) << "a new way";
    go(SCENE_MY_CARDS);
    EXPECT_EQ(wayBack().size(), 2u);
}

TEST_F(ScenesTest, TheFirstVisitShowsAStory) {
    go(SCENE_HOME);
    // Reaches the level of the skills row, so what opens now is the story of the first visit and
    // not a refusal.
    g_my_player_info.level = 8;
    EXPECT_EQ(go(SCENE_SKILLS), SCENE_STORY);
    EXPECT_EQ(story, 0);
    play(2);
    EXPECT_EQ(go(SCENE_SKILLS), SCENE_SKILLS);
}

TEST_F(ScenesTest, BattlesAndStoriesFadeIn) {
    int faded = 0;
    // Counts the drawn frames that have a transition. With 60 frames in a second, 90 of them mean
    // a fade of 1.5 s; the tolerance of 0.04 s is a little over two frames.
    director().setDrawer([&faded](Scene*, Transition* transition) { faded += transition != nullptr; });
    const auto fade = [&](SCENE_ID id) {
        faded = 0;
        JumpScene(id);
        // Longer than the longest fade of 1.5 s, so none runs on into the next measurement.
        play(2);
        return faded / 60.0;
    };
    EXPECT_EQ(fade(SCENE_COVER), 0);
    EXPECT_NEAR(fade(SCENE_STORY), 1.5, 0.04);
    EXPECT_NEAR(fade(SCENE_PVE_BATTLE), 0.5, 0.04) << "the battle's own, also after a story";
    EXPECT_EQ(fade(SCENE_COVER), 0);
}

TEST_F(ScenesTest, AFinishedTaskWaitsForItsListUntilTheBattleIsOver) {
    ASSERT_TRUE(CTaskConfig::GetInstance()->LoadTaskConfig(SOURCE_FOLDER "assets/config/TaskConfig.xml"));
    // The dimming is recognised by tag 100 on the running scene.
    const auto dims = [] { return director().runningScene()->childByTag(100) != nullptr; };
    g_haveDoneTaskId = 1001;
    go(SCENE_COVER);
    EXPECT_FALSE(dims()) << "without a task list, nothing could remove the dimming";
    int lists = 0;
    eventHooks().openTaskList = [&lists](Node*) { ++lists; };
    g_haveDoneTaskId = 1001;
    // During these three shows the finished task must neither open its list nor be forgotten: home
    // dims the screen afterwards.
    for (const SCENE_ID show : {SCENE_PVE_BATTLE, SCENE_REPLAY, SCENE_LOTTERY_RESULT}) {
        EXPECT_EQ(go(show), show);
        EXPECT_EQ(lists, 0) << show;
    }
    go(SCENE_HOME);
    EXPECT_TRUE(dims());
    go(SCENE_COVER);
    EXPECT_EQ(lists, 1);
    // The hook refers to the local `lists`, so it must go before the test returns.
    eventHooks().openTaskList = nullptr;
}

TEST(FileHelpers, NothingLeavesItsFolder) {
    const std::string home = testing::TempDir() + "files";
    std::filesystem::remove_all(home);
    // The second call finds the folder in place and must succeed as well.
    ASSERT_TRUE(createFolder(home) && createFolder(home));
    // Fails because the parent "a" doesn't exist; createFolder() makes one level.
    EXPECT_FALSE(createFolder(home + "/a/b"));
    // With `true`, the last part of the path counts as a file, so the folders a and a/b are made
    // but no c.txt.
    EXPECT_TRUE(createAllSubFoldersOfFile(home, "a/b/c.txt", true));
    EXPECT_TRUE(std::filesystem::is_directory(home + "/a/b") &&
                !std::filesystem::exists(home + "/a/b/c.txt"));
    // The second path enters "a" and then climbs two levels, which ends above `home` although it
    // doesn't begin with dots.
    for (const char* outside : {"../x", "a/../../x", "/x", ""})
        EXPECT_FALSE(createAllSubFoldersOfFile(home, outside, false)) << outside;

    ASSERT_TRUE(engine::writeFile(home + "/a/b/one.txt", "abc"));
    EXPECT_TRUE(copyFolderFromAToB(home + "/a", home + "/copy"));
    EXPECT_EQ(ReadFileData(home + "/copy/b/one.txt"), "abc");
    // Linux lets /dev/full be opened but fails writes to it for lack of space, so the copy must
    // check its writes.
    EXPECT_FALSE(copyDataFromAToB(home + "/a/b/one.txt", "/dev/full")) << "a copy to a full disk must fail";
    EXPECT_EQ(fileMd5(home + "/a/b/one.txt"), "900150983cd24fb0d6963f7d28e17f72");
    std::vector<std::string> folders;
    getAllSubFolders(home + "/a", folders);
    EXPECT_EQ(folders, (std::vector{home + "/a", home + "/a/b"}));
    removeFolder(home);
    EXPECT_FALSE(std::filesystem::exists(home));
}

TEST(TextHelpers, CharactersStayWhole) {
    // Two letters, two Chinese characters of three bytes and a letter: 9 bytes, but 5 characters.
    const std::string mixed = "ab\xE4\xB8\xAD\xE6\x96\x87z";
    EXPECT_EQ(GetUtf8Length(mixed), 5);
    // Positions count characters, and the end is excluded: 1 to 3 gives "b" and the first Chinese
    // character. An end past the text, such as 99, stops at its last character.
    EXPECT_EQ(SubUtfString(mixed, 1, 3), "b\xE4\xB8\xAD");
    EXPECT_EQ(SubUtfString(mixed, 4, 99), "z");
    std::string cut = mixed;
    EXPECT_EQ(CutChineseString(cut, 3), 3u);
    EXPECT_EQ(cut, "ab\xE4\xB8\xAD");
    // The last character lacks its third byte. The limit of 9 isn't reached, yet the torn rest
    // must be removed.
    std::string torn = "ab\xE4\xB8";
    CutChineseString(torn, 9);
    EXPECT_EQ(torn, "ab");
    engine::holdClock(0, 0);
    EXPECT_TRUE(IsSameDay(100, 200));
    EXPECT_FALSE(IsSameDay(0, 3 * 86400));
    engine::releaseClock();
}

}  // namespace
