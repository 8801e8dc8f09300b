// Changes screens and remembers the way back.
#include "Classes/core/GameSceneManager.h"

#include <algorithm>
#include <memory>

#include "Classes/core/Lander.h"
#include "Classes/core/MailManager.h"
#include "Classes/core/NodeHelpers.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/ServerRecord.h"
#include "Classes/core/Sounds.h"
#include "Classes/core/hooks/EventHooks.h"
#include "Classes/core/hooks/GuideHooks.h"
#include "Classes/core/hooks/NoticeHooks.h"
#include "Classes/core/hooks/SocialHooks.h"
#include "Classes/core/state/State.h"
#include "Classes/core/state/Stay.h"
#include "Classes/core/state/TaskState.h"
#include "engine/color_layer.h"
#include "engine/director.h"
#include "engine/render_texture.h"
#include "engine/sprite.h"
#include "engine/transition.h"
#include "share/include/AncientRuinsConfig.h"
#include "share/include/LocaleConfig.h"
#include "share/include/TaskConfig.h"

// Turns ids into scenes and keeps the history that "back" walks through. The calls that change the
// page fill in a `Step` and end in `run`, which may drop it, let it wait while a request's overlay
// is open, or refuse it. Otherwise `run` builds a scene from the table's row, hands it to the
// director and lets `updateTrail` record the step. A step carries functions that set the page's
// state before its screen is made. The table and the flag for the task list belong to the file,
// not to the manager, so they outlive `CleanSharedOne`. `setTable` must come before the first
// change of page.
SCENE_ID LoadingScene::next_scene = SCENE_NONE;

namespace {

constexpr int kTaskListEntrance = 2;  // `Task_entrance` of the tasks whose list opens by itself

std::unique_ptr<GameSceneManager> instance;
std::span<const SceneRow> table;
std::span<const SCENE_ID> beginnings, passages;
bool taskPopIsShowing = false;

bool isOneOf(SCENE_ID id, std::span<const SCENE_ID> ids) {
    return std::ranges::find(ids, id) != ids.end();
}
bool isOneOf(SCENE_ID id, std::initializer_list<SCENE_ID> ids) {
    return isOneOf(id, std::span(ids.begin(), ids.size()));
}

// Null for an id that isn't in the table. If an id has two rows, the first one counts.
const SceneRow* findRow(SCENE_ID id) {
    const auto row = std::ranges::find(table, id, &SceneRow::id);
    return row == table.end() ? nullptr : &*row;
}

// Whether the table names the screen, but has no function that makes it.
bool hasNoScreen(SCENE_ID id) {
    // `name` must not be null, since its first character is read. A row with an empty name isn't
    // reported here, so opening it ends in `run` without a toast.
    const SceneRow* row = findRow(id);
    return row && *row->name && !row->make;
}

// Null if there is no picture for the key; both callers leave such a piece out.
Ref<Sprite> edgePicture(const char* key, Point anchor, Point place) {
    auto sprite = create_sprite(key);
    if (!sprite)
        return nullptr;
    sprite->setAnchor(anchor);
    sprite->setPosition(place);
    return sprite;
}

// Added to every scene: plays the title music, and fills the sides of a display that is wider than the game,
// with an ornament if there is room. On a taller display the backgrounds themselves are extended, and the
// ornaments at the screen's top and bottom edges are hidden.
class Surroundings : public Node {
public:
    explicit Surroundings(std::vector<Ref<Sprite>> edges) : m_edges(std::move(edges)) { startUpdates(); }
    void update(float) override {
        // Stores the new size and compares the old one with it, so the pieces are rebuilt only
        // when the display's size changes.
        if (std::exchange(m_frame, director().frameSize()) != director().frameSize())
            build();
    }
    void onEnter() override {
        Node::onEnter();
        update(0);
        playMusic(kTitleMusic);  // does nothing while other music is playing
    }

private:
    void build() {
        constexpr float kOrnament = 96;
        removeAllChildren();
        // Width of the gap on each side, in points. With a game 640 points wide, a display 800
        // points wide leaves (800 - 640) / 2 = 80, which is less than `kOrnament`, so the plain
        // edge is used.
        const float width = director().designSize().width, scale = director().pixelsPerPoint(),
                    beside = (m_frame.width / scale - width) / 2;
        // These sprites are children of the screen, not of this node, so `removeAllChildren`
        // leaves them alone. The extra point keeps them visible if the division gives slightly
        // more than the design height.
        for (const auto& edge : m_edges)
            edge->setVisible(m_frame.height / scale < director().designSize().height + 1);
        if (beside <= 0)
            return;
        const char* const key = beside < kOrnament ? "screen_edge_png" : "screen_patch_left_png";
        // The left piece is anchored by its right side at x = 0, the right one by its left side at
        // x = `width`, so both grow outward. They are stretched to fill the gap but never
        // narrowed; what is too wide lies beyond the display.
        for (const bool isRight : {false, true})
            if (const auto piece = edgePicture(key, {isRight ? 0.0f : 1.0f, 0}, {isRight ? width : 0, 0})) {
                piece->setScaleX(std::max(1.0f, beside / piece->contentSize().width));
                piece->setFlippedX(isRight);
                addChild(piece);
            }
    }
    const std::vector<Ref<Sprite>> m_edges;  // ornaments at the screen's top and bottom
    Size m_frame;
};

// Opens the task list above everything, on a dimmed scene. Doesn't dim the scene if no function for the list
// is registered, since only closing the list removes the dimming.
void openTaskList(Node& scene) {
    if (eventHooks().openTaskList)
        scene.addChild(create<ColorLayer>(Color{0, 0, 0}, 158), 10, kTaskOverlayTag);
    eventHooks().openTaskList(&scene);
}

// Null means a change without a transition. The story fades both when it opens and when it is
// left, but a battle that follows the story gets the tiles, because that case is tested first.
Ref<Transition> transitionFor(SCENE_ID id, SCENE_ID current) {
    if (id == SCENE_PVE_BATTLE)
        return fadeInTiles(0.5f);
    if (id == SCENE_STORY || current == SCENE_STORY)
        return fadeThroughBlack(1.5f);
    return nullptr;
}

}  // namespace

GameSceneManager* GameSceneManager::SharedGameSceneManager() {
    if (!instance)
        instance = std::make_unique<GameSceneManager>();
    return instance.get();
}

// The timer that `hold` starts uses the manager, so it has to be stopped before the manager is
// destroyed. The next call of `SharedGameSceneManager` makes a new one with an empty history.
void GameSceneManager::CleanSharedOne() {
    director().timers().stopAll(instance.get());
    instance.reset();
}

// Spans only refer to the arrays, so the caller has to keep these alive as long as screens are
// opened.
void GameSceneManager::setTable(std::span<const SceneRow> rows, std::span<const SCENE_ID> first,
                                std::span<const SCENE_ID> passed) {
    table = rows;
    beginnings = first;
    passages = passed;
}

// Can change `id` even when it returns false, because `isLevelLimit` may put the story in the
// page's place. Callers must go on with the changed id.
bool GameSceneManager::refuses(SCENE_ID& id) {
    const SCENE_ID wanted = id;
    if (hasNoScreen(wanted)) {
        ShowLightweightNotification(LocalizedText("alertview_system_not_open"));
        return true;
    }
    return isLevelLimit(id);
}

void GameSceneManager::hold(Node& order) {
    m_holds.emplace_back(&order);
    // The waiting step runs from a timer, not from within the overlay's own removal. By then
    // another overlay may have opened, so `isHeld` is asked again; that overlay starts the timer
    // anew when it leaves the stage.
    order.followStage([this](bool onStage) {
        if (!onStage)
            director().timers().start(this, "goOn", {.repeats = 0, .realTime = true}, [this](float) {
                if (m_waitingStep.id != SCENE_NONE && !isHeld())
                    run(std::exchange(m_waitingStep, {}));
            });
    });
}

bool GameSceneManager::isHeld() {
    // Forgets overlays that were destroyed or have left the stage, so nobody has to release a
    // hold.
    std::erase_if(m_holds, [](const Weak<Node>& order) { return !order || !order->isOnStage(); });
    return !m_holds.empty();
}

bool GameSceneManager::isOpeningTitle() const {
    return m_currentSceneId == SCENE_COVER && director().isChangingScene();
}

void GameSceneManager::RunSceneWithSceneID(SCENE_ID id, Layer* leaving) {
    run({.id = id}, leaving);
}

void GameSceneManager::run(Step step, Layer* leaving) {
    // A reference, so that a page replaced in `refuses` is also the one that is built and recorded
    // below.
    SCENE_ID& id = step.id;
    // While the title is opening, steps from the old page's timers are dropped; they would
    // otherwise replace the title.
    if (id != SCENE_COVER && isOpeningTitle())
        return;
    if (id != SCENE_COVER && isHeld()) {
        // Only the latest step waits; it replaces an earlier one. `leaving` isn't kept, so a
        // delayed change shows no picture of the old scene.
        m_waitingStep = std::move(step);
        return;
    }
    // A step that gets this far cancels the waiting one. The index in a waiting "back" step
    // therefore still fits `m_trail` when it runs.
    m_waitingStep = {};
    taskPopIsShowing = false;
    // The loading screen is checked together with its target, so a closed page is refused before
    // the waiting overlay appears. The check may also turn `next_scene` into the story.
    if (refuses(id) || (id == SCENE_LOADING && refuses(LoadingScene::next_scene)))
        return;
    const auto scene = create<Scene>();
    if (leaving)
        scene->addChild(CreateScreenShot(leaving));
    MailManager::GetInstance()->unRegister();

    // `here` brings back what the current page shows now. It is stored with the page unless the
    // step goes back, since then the page leaves the history. It has to be taken before
    // `beginStay` and the step's functions change that state.
    const auto here = keepPlaces();
    if (step.way != Step::back && !m_trail.empty())
        m_trail.back().restore = here;
    beginStay();
    // The order decides who wins: `prepare` can override what `restore` set, and `handOver` can
    // override both. All three run before the screen is made, because the screen is built from
    // this state.
    if (step.way == Step::back && step.restore)
        step.restore();
    if (step.prepare)
        step.prepare();
    if (step.handOver)
        std::exchange(step.handOver, {})();
    const Ref<Layer> screen = CreateLayerWithSceneID(id);
    if (!screen)
        return here();  // undoes what was changed for the new page
    noticeHooks().detachMarquee();
    if (!isOneOf(id, {SCENE_MY_CARDS, SCENE_CARD_INFO, SCENE_PVE_BATTLE, SCENE_PVP_BATTLE, SCENE_TUTORIAL,
                      SCENE_EQUIP_BAG, SCENE_EQUIP_DETAIL, SCENE_REPLAY})) {
        noticeHooks().attachMarquee(screen);
        if (g_my_player_info.playerId != 0)
            socialHooks().addChatButton(scene);
    }
    scene->addChild(screen);
    if (step.way == Step::back && g_openTaskTab != 0 && id != SCENE_TASKS)
        openTaskList(*scene);  // the player comes back from a task's page
    else
        checkTaskHaveDone(*scene, id);
    // Needs the screen's parent, so it comes after `addChild`.
    decorate(*screen);
    if (director().runningScene())
        director().replace(scene, transitionFor(id, m_currentSceneId));
    else
        director().run(scene);
    director().touches().listenToAll(scene.get(), [](const auto&, const auto&, const auto& taps) {
        if (!taps.empty())
            g_lander.noticeActivity();
    });
    g_lander.noticeActivity();
    m_currentSceneId = id;
    m_currentSceneLayer = screen;
    updateTrail(std::move(step));
}

// --- the way back

void GameSceneManager::updateTrail(Step step) {
    const auto isLast = [&] { return !m_trail.empty() && m_trail.back().id == step.id; };
    if (isOneOf(step.id, beginnings)) {
        m_trail.clear();
    } else if (step.way == Step::back) {
        m_trail.erase(m_trail.begin() + step.place, m_trail.end());
    } else if (step.way == Step::on) {
        // A passage is dropped when the player goes on from it: with B a passage, A, B and then C
        // gives A, C. Steps made by `lookAside` skip this, so their "back" can lead to a passage.
        if (!m_trail.empty() && !isLast() && isOneOf(m_trail.back().id, passages))
            m_trail.pop_back();
        if (isLast())
            return;  // the page has been opened again from itself
    }
    m_trail.push_back(std::move(step));
    if (m_trail.size() < 2)
        return;
    const auto latest = m_trail.end() - 2;
    const std::span taken(latest, m_trail.end());
    // The search finds at least the last two pages themselves, and then nothing is erased. For A,
    // B, C, A, B it finds index 0 and `latest` is index 3, so the first three go. The newer A and
    // B stay, with their newer state.
    const auto before = std::ranges::search(m_trail, taken, {}, &Step::id, &Step::id);
    // If the last two pages were visited earlier in the same order, forgets the pages since that visit.
    m_trail.erase(before.begin(), latest);
}

std::ptrdiff_t GameSceneManager::latestVisit(SCENE_ID id) const {
    // Starts before the current page. With an empty history this is -2, which the last line turns
    // into -1.
    std::ptrdiff_t place = std::ssize(m_trail) - 2;
    while (place >= 0 && m_trail[static_cast<std::size_t>(place)].id != id)
        --place;
    return std::max<std::ptrdiff_t>(place, -1);
}

void GameSceneManager::returnTo(std::ptrdiff_t place, SCENE_ID otherwise, std::function<void()> handOver) {
    // A page that the player hasn't been on takes the current page's place in the history.
    Step step{.id = otherwise, .place = std::max<std::ptrdiff_t>(0, std::ssize(m_trail) - 1)};
    if (place >= 0) {
        // A copy, because the history must stay as it is if `run` refuses the step or lets it
        // wait.
        step = m_trail[static_cast<std::size_t>(place)];
        step.place = place;
    }
    step.way = Step::back;
    step.handOver = std::move(handOver);
    run(std::move(step));
}

void GameSceneManager::goBack() {
    returnTo(std::ssize(m_trail) - 2, SCENE_HOME);
}

void GameSceneManager::goBack(SCENE_ID named, std::function<void()> handOver) {
    returnTo(latestVisit(named), named, std::move(handOver));
}

void GameSceneManager::goBackPast(SCENE_ID passed) {
    // If `passed` isn't found, or was the first page, the index is negative and the home page
    // opens.
    returnTo(latestVisit(passed) - 1, SCENE_HOME);
}

SCENE_ID GameSceneManager::pageBefore() const {
    return m_trail.size() < 2 ? SCENE_HOME : m_trail[m_trail.size() - 2].id;
}

void GameSceneManager::lookAside(SCENE_ID id, std::function<void()> prepare) {
    // `prepare` stays in the recorded step, so `run` calls it again when the player returns to the
    // page.
    run({.id = id, .prepare = std::move(prepare), .way = Step::aside});
}

Ref<Layer> GameSceneManager::CreateLayerWithSceneID(SCENE_ID id) {
    const SceneRow* row = findRow(id);
    if (!row || !row->make)
        return nullptr;
    // The key is tested for null first, because `checkSwitch` makes a `std::string` from it.
    if (row->switchKey && !checkSwitch(row->switchKey)) {
        ShowLightweightNotification(LocalizedText("alertview_system_not_open"));
        return nullptr;
    }
    const Ref<Layer> screen = row->make();
    if (!screen || row->frame == SceneRow::bare)
        return screen;
    // If no frame is registered, the screen is shown without a frame.
    const Ref<Layer> frame = row->frame == SceneRow::framed
                                 ? uiHooks().frameScreen(screen, row->parts)
                                 : noticeHooks().frameTestScreen(screen, row->name);
    return frame ? frame : screen;
}

// Adds the ornaments at a screen's top and bottom edges, and its surroundings.
void GameSceneManager::decorate(Layer& screen) {
    constexpr int kOverAll = 1'000'000;
    std::vector<Ref<Sprite>> edges = {
        edgePicture("iphone5_top_png", {0, 1}, {0, director().designSize().height}),
        edgePicture("iphone5_down_png", {0, 0}, {0, 0})};
    // A missing picture must go before the loop and `Surroundings` use the pointers.
    std::erase(edges, nullptr);
    for (const auto& edge : edges)
        screen.addChild(edge, 100);
    screen.parent()->addChild(create<Surroundings>(std::move(edges)), kOverAll);
}

Ref<Node> GameSceneManager::CreateScreenShot(Layer* layer) {
    const auto picture = RenderTexture::ofDisplay();
    // Draws the whole scene, so that what lies beside the layer is in the picture too.
    Node* scene = layer->parent() ? layer->parent() : layer;
    picture->draw(*scene);
    picture->keep();  // keeps the picture if the graphics context is lost: the old scene can't be drawn again
    auto sprite = picture->makeSprite();
    const Size window = director().designSize();
    sprite->setPosition(window.width / 2, window.height / 2);
    return sprite;
}

// --- tasks

// The task list doesn't open over a battle, its results, a draw of cards, or the loading screen.
void GameSceneManager::checkTaskHaveDone(Node& scene, SCENE_ID id) {
    // On these screens the id is kept, so the list can still open on the next page that allows it.
    if (g_haveDoneTaskId == 0 ||
        isOneOf(id, {SCENE_REWARD, SCENE_LEVEL_UP, SCENE_BEFRIEND_HELPER, SCENE_PVE_BATTLE, SCENE_BATTLE_WIN,
                     SCENE_PVP_BATTLE, SCENE_PVP_BATTLE_OVER, SCENE_PVP_WIN, SCENE_REPLAY,
                     SCENE_LEAGUE_BATTLE_START, SCENE_LEAGUE_BATTLE_END, SCENE_LOTTERY_ANIMATION,
                     SCENE_LOTTERY_RESULT, SCENE_LOADING}))
        return;
    const S_TaskConfig* task = CTaskConfig::GetInstance()->GetTaskConfig(g_haveDoneTaskId);
    if (!task)
        return;
    if (task->Task_entrance == kTaskListEntrance)
        openTaskList(scene);
    // The id is used up even if the task belongs to another list and nothing was opened.
    g_haveDoneTaskId = 0;
}

void GameSceneManager::taskPopUp() {
    // The flag prevents a second list over the first. `run` clears it, since the list goes with
    // its scene.
    if (taskPopIsShowing || !director().runningScene())
        return;
    openTaskList(*director().runningScene());
    taskPopIsShowing = true;
}

void GameSceneManager::setTaskPopIsShowing(bool showing) {
    taskPopIsShowing = showing;
}

// --- features that open at a level

int unlock_level(SCENE_ID id) {
    if (id == SCENE_CAMP_WAR_ENTRANCE)
        return AncientRuinsConfig::GetInstance()->level_limit;
    const SceneRow* row = findRow(id);
    return row ? row->unlockLevel : 0;
}

bool should_be_locked(SCENE_ID id) {
    // The level itself already opens the page: with an unlock level of 10, level 9 is locked and
    // level 10 isn't. A page without a row needs level 0.
    return g_my_player_info.level < unlock_level(id);
}

bool equalToUnlockedLevel(SCENE_ID id) {
    return g_my_player_info.level == unlock_level(id);
}

bool get_unlocked_flag(const std::string& key) {
    return ServerRecord::GetInstance()->getIntegerForKey(key) != 0;
}

void mark_unlocked_flag(const std::string& key) {
    ServerRecord::GetInstance()->setIntegerForKey(key, 1);
}

bool GameSceneManager::isLevelLimit(SCENE_ID& id) {
    // Without a running scene nothing is locked, so the first screen opens at whatever level.
    if (should_be_locked(id) && director().runningScene()) {
        if (const SceneRow* row = findRow(id); row && row->lockedText)
            ShowLightweightNotification(LocalizedText(row->lockedText));
        return true;
    }
    struct FirstVisit {
        SCENE_ID id;
        const char* flag;
        int story;
    };
    constexpr FirstVisit kFirstVisits[] = {{SCENE_SKILLS, "unlock_skill_up", 0},
                                           {SCENE_EQUIPMENT, "unlock_equipment", 1}};
    for (const FirstVisit& visit : kFirstVisits)
        if (id == visit.id && !get_unlocked_flag(visit.flag)) {
            // Marked before the story opens, so the next visit leads to the page itself.
            mark_unlocked_flag(visit.flag);
            guideHooks().setStoryStage(visit.story);
            id = SCENE_STORY;
            break;
        }
    return false;
}

// --- loading screen

void LoadingScene::onEnter() {
    Layer::onEnter();
    uiHooks().showWaiting(this, 0);
    // `next_scene` is read when the delay is over, so a target set in the meantime still counts.
    runAction(sequence({delay(0.3f), call([] { JumpScene(next_scene); })}));
}
