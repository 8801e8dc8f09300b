// Changes screens and remembers the way back. There is no stack of live scenes: going back builds the earlier
// screen anew.
#pragma once

#include <cstddef>
#include <functional>
#include <span>
#include <string>
#include <vector>

#include "Classes/core/SceneId.h"
#include "Classes/core/hooks/UiHooks.h"

// A row of the table of screens (Classes/app/SceneTable.cpp).
struct SceneRow {
    enum Frame { bare, framed, test };

    SCENE_ID id;
    const char* name;                  // the class's name; for a test, the title in the frame
    std::function<Ref<Layer>()> make;  // empty: the id has no screen
    Frame frame = bare;
    FrameParts parts{};
    const char* switchKey = nullptr;
    int unlockLevel = 0;               // the page is closed to players below this level
    const char* lockedText = nullptr;  // key of the toast for a closed page; null: no toast
};

class GameSceneManager {
public:
    static GameSceneManager* SharedGameSceneManager();
    static void CleanSharedOne();
    // Opening one of `beginnings` clears the history for "back". "Back" skips the pages in `passages`.
    static void setTable(std::span<const SceneRow> table, std::span<const SCENE_ID> beginnings = {},
                         std::span<const SCENE_ID> passages = {});

    // `leaving`: its scene is drawn once and kept as a picture behind the new screen.
    void RunSceneWithSceneID(SCENE_ID id, Layer* leaving = nullptr);

    // --- the way back. The history has the pages on the way to the current page, each with what the page
    // showed when the player left it (its `place` data). A step that is repeated closes a circle, which the
    // history forgets: A, B, C, A, B becomes A, B.
    void goBack();
    // Returns to a page's latest visit, or opens the page anew. `handOver` runs before the page is built.
    void goBack(SCENE_ID named, std::function<void()> handOver = {});
    void goBackPast(SCENE_ID passed);  // to the page from which `passed` was opened
    SCENE_ID pageBefore() const;       // where `goBack` leads
    // Opens a page to look at something or to choose. "Back" then leads to the current page, even if it is
    // one of the `passages`. `prepare` sets what the new page shows, also when the player comes back to it.
    void lookAside(SCENE_ID id, std::function<void()> prepare);
    void BackToLastScene() { goBack(); }
    SCENE_ID getLastSceneId() const { return pageBefore(); }

    // Changes of screen, except to the title, wait until `order`, the overlay of a request, has closed.
    void hold(Node& order);
    SCENE_ID GetCurrentSceneID() const { return m_currentSceneId; }
    Layer* GetCurrentSceneLayer() const { return m_currentSceneLayer; }
    // Whether the title opens at the end of this frame. After a logout, the old page's timers run until then.
    bool isOpeningTitle() const;

    // Builds the screen of an id, in its frame; null if the id has no screen.
    Ref<Layer> CreateLayerWithSceneID(SCENE_ID id);
    // Whether the page stays closed. At the first visit to skills or equipment, `id` becomes the story scene.
    bool isLevelLimit(SCENE_ID& id);
    static Ref<Node> CreateScreenShot(Layer* layer);

    // Opens the task list over the running scene.
    static void taskPopUp();
    static void setTaskPopIsShowing(bool showing);

private:
    struct Step {
        enum Way { on, aside, back };
        SCENE_ID id = SCENE_NONE;
        std::function<void()> prepare{};
        Way way = on;
        std::function<void()> restore{};   // restores what the page showed when the player left it
        std::function<void()> handOver{};  // set by the page that the player comes back from
        std::ptrdiff_t place = 0;          // going back: the index that the page gets in `m_trail`
    };
    void run(Step step, Layer* leaving = nullptr);
    bool isHeld();
    bool refuses(SCENE_ID& id);
    void updateTrail(Step step);
    std::ptrdiff_t latestVisit(SCENE_ID id) const;  // index in `m_trail`, before the current page; -1: none
    void returnTo(std::ptrdiff_t place, SCENE_ID otherwise, std::function<void()> handOver = {});
    static void decorate(Layer& screen);
    static void checkTaskHaveDone(Node& scene, SCENE_ID id);

    SCENE_ID m_currentSceneId = SCENE_NONE;
    Weak<Layer> m_currentSceneLayer;
    std::vector<Step> m_trail;  // the history, with the current page at the end
    std::vector<Weak<Node>> m_holds;
    Step m_waitingStep;  // the change of screen that waits, see `hold`
};

// `JumpScene` goes on to a page, `BackToScene` goes back to a page.
inline void JumpScene(SCENE_ID id) {
    GameSceneManager::SharedGameSceneManager()->RunSceneWithSceneID(id);
}
inline void BackToScene(SCENE_ID id) {
    GameSceneManager::SharedGameSceneManager()->goBack(id);
}

// --- features that open at a level
int unlock_level(SCENE_ID id);
bool should_be_locked(SCENE_ID id);
bool equalToUnlockedLevel(SCENE_ID id);
// Whether the player has seen the story or guide with this key; stored on the server.
bool get_unlocked_flag(const std::string& key);
void mark_unlocked_flag(const std::string& key);
// Whether the feature with this key is switched on. All features are.
inline bool checkSwitch(const std::string&) {
    return true;
}

// Shows the waiting overlay for a moment, then opens `next_scene`.
class LoadingScene : public Layer {
public:
    static void SetNextScene(SCENE_ID id) { next_scene = id; }
    void onEnter() override;
    static SCENE_ID next_scene;
};

// Part of the fixed interface, though the game doesn't call it: `equalToUnlockedLevel`.
