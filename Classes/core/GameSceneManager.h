// Every change of screen goes through here. There is no stack of scenes: going back runs an earlier one
// again.
#pragma once

#include <cstddef>
#include <functional>
#include <span>
#include <string>
#include <vector>

#include "Classes/core/SceneId.h"
#include "Classes/core/hooks/UiHooks.h"

// One line of the table of screens (Classes/app/SceneTable.cpp).
struct SceneRow {
    enum Frame { bare, framed, test };

    SCENE_ID id;
    const char* name;                  // of the screen's class; the test frame's title
    std::function<Ref<Layer>()> make;  // empty: has no screen
    Frame frame = bare;
    FrameParts parts{};
    const char* switchKey = nullptr;
    int unlockLevel = 0;               // the player's level below which the switch refuses
    const char* lockedText = nullptr;  // what it says then; null: nothing
};

class GameSceneManager {
public:
    static GameSceneManager* SharedGameSceneManager();
    static void CleanSharedOne();
    // A new way begins with each of `beginnings`. From a page of `passages` one only goes on.
    static void setTable(std::span<const SceneRow> table, std::span<const SCENE_ID> beginnings = {},
                         std::span<const SCENE_ID> passages = {});

    // `leaving` puts a picture of the scene that holds it behind the new screen.
    void RunSceneWithSceneID(SCENE_ID id, Layer* leaving = nullptr);

    // --- the way back is the way there. Only here it is remembered: each page that the player went through
    // to this one, and what it showed when he left it (every `place`). A circle is forgotten when he takes
    // its first step again.
    void goBack();
    // From a page that always leads back to the same one, which may take over what was chosen here.
    void goBack(SCENE_ID named, std::function<void()> handOver = {});
    void goBackPast(SCENE_ID passed);  // to where he came from when he opened it
    SCENE_ID pageBefore() const;       // where `goBack` leads
    bool hasComeBack() const;          // to this page
    // Opens a page over any other, even itself or a passage: for a look at something, or for a choice.
    // `prepare` tells it what to show, also when the player comes back to it.
    void lookAside(SCENE_ID id, std::function<void()> prepare);
    void BackToLastScene() { goBack(); }
    SCENE_ID getLastSceneId() const { return pageBefore(); }

    // Nobody leaves the page while this lies over it: a change of screen waits until it has gone. The title
    // alone opens at once.
    void hold(Node& order);
    SCENE_ID GetCurrentSceneID() const { return m_currentSceneId; }
    Layer* GetCurrentSceneLayer() const { return m_currentSceneLayer; }

    // The screen of an id, in its frame; null when it builds nothing.
    Ref<Layer> CreateLayerWithSceneID(SCENE_ID id);
    // True when the switch is refused. A first visit to skills or equipment becomes the story scene.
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
        std::function<void()> restore{};   // the places, as they were when he went on
        std::function<void()> handOver{};  // from the page that he comes back from
        std::ptrdiff_t place = 0;          // in the trail, of one that he comes back to
    };
    void run(Step step, Layer* leaving = nullptr);
    bool isHeld();
    bool refuses(SCENE_ID& id);
    void walk(Step step);
    std::ptrdiff_t latestVisit(SCENE_ID id) const;  // before this page; -1: none
    void comeBack(std::ptrdiff_t place, SCENE_ID unlessThere, std::function<void()> handOver = {});
    static void decorate(Layer& screen);
    static void checkTaskHaveDone(Node& scene, SCENE_ID id);

    SCENE_ID m_currentSceneId = SCENE_NONE;
    Weak<Layer> m_currentSceneLayer;
    std::vector<Step> m_trail;  // home first, this page last
    std::vector<Weak<Node>> m_holds;
    Step m_heldBack;  // where somebody wanted to go meanwhile
};

// On to a page, and back to one.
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
// Whether a first visit has happened; kept by the server.
bool get_unlocked_flag(const std::string& key);
void mark_unlocked_flag(const std::string& key);
// Features may be switched off by key; none is.
inline bool checkSwitch(const std::string&) {
    return true;
}

// The short screen between two others: the waiting overlay over the old picture, then the target.
class LoadingScene : public Layer {
public:
    static void SetNextScene(SCENE_ID id) { next_scene = id; }
    void onEnter() override;
    static SCENE_ID next_scene;
};

// Part of the fixed interface, though nothing here calls it: `equalToUnlockedLevel`.
