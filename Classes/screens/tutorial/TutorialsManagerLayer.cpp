// Plays the tutorial's stages in order.
#include "Classes/screens/tutorial/TutorialsManagerLayer.h"

#include <algorithm>

#include "Classes/core/GameSceneManager.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/ServerRecord.h"
#include "Classes/core/Starters.h"
#include "Classes/ui/TalkBox.h"

namespace {

// Runs the tutorial as a state machine over kStages, where each row names a stage's steps, the
// stage to record and the ones that follow. init reads the recorded stage from the server and
// hands it to runFresherScene, which swaps in a new lesson. When the lesson ends or is skipped,
// its callbacks reach finish or skip, which start another row or leave for a scene. The money
// shown lives in fresherState: init sets it from the row where play resumes, and moving to a later
// row doesn't reload it.
constexpr const char* kRecord = "tutorialsScene";

// clang-format off
constexpr FresherStage kStages[] = {
    // stage           steps           gold   saved                 next               after "Skip"
    {FRESHER_MOVIE,     openingMovie,  30065, FRESHER_NONE,         FRESHER_4_3,       FRESHER_4_4},
    {FRESHER_4_3,       firstTale,     30065, FRESHER_4_4,          FRESHER_4_4,       FRESHER_NONE},
    {FRESHER_4_4,       firstTeam,     30065, FRESHER_4_5,          FRESHER_4_5,       FRESHER_NONE},
    {FRESHER_4_5,       theNightAfter, 30065, FRESHER_NONE,         FRESHER_NONE,      FRESHER_NONE, SCENE_CHOOSE_ROLE},
    {FRESHER_4_7,       strengthening, 30065, FRESHER_4_8,          FRESHER_4_8,       FRESHER_LAST},
    {FRESHER_4_8,       secondBattle,  29940, FRESHER_EVOLUTION,    FRESHER_EVOLUTION, FRESHER_LAST},
    {FRESHER_EVOLUTION, evolution,     30000, FRESHER_4_9,          FRESHER_4_9,       FRESHER_LAST},
    {FRESHER_4_9,       tenDraws,      10000, FRESHER_4_10,         FRESHER_4_10,      FRESHER_LAST},
    {FRESHER_4_10,      tasks,         10000, FRESHER_TASK,         FRESHER_TASK,      FRESHER_LAST},
    {FRESHER_TASK,      taskReward,    10000, FRESHER_NONE,         FRESHER_LAST,      FRESHER_LAST},
    {FRESHER_LAST,      farewell,      10000, FRESHER_DONE,         FRESHER_NONE,      FRESHER_NONE, SCENE_MAP},
    {FRESHER_COMPOSE,   composing,     0,     FRESHER_COMPOSE_DONE, FRESHER_NONE,      FRESHER_NONE, SCENE_CARD_ALBUM, true},
};
// clang-format on

}  // namespace

// Returns null for values without a row, such as FRESHER_DONE; init and runFresherScene both rely
// on that.
const FresherStage* findFresherStage(int stage) {
    const auto found = std::ranges::find(kStages, stage, &FresherStage::stage);
    return found == std::end(kStages) ? nullptr : found;
}

// Not the inverse of getOriginalLeaderConfig: a starter's white id becomes its blue one here, and
// that function turns blue into green. An id that isn't in kStarters comes back unchanged.
int getTutorialLeaderConfig(int starterHero) {
    for (const Starter& leader : kStarters)
        if (leader.white == starterHero)
            return leader.blue;
    return starterHero;
}

int getOriginalLeaderConfig(int tutorialCard) {
    for (const Starter& leader : kStarters)
        if (leader.blue == tutorialCard)
            return leader.green;
    return tutorialCard;
}

bool TutorialsManagerLayer::init() {
    if (const int leader = leaderKind())
        fresherState().selectedHeroId = getTutorialLeaderConfig(leader);
    const int saved = ServerRecord::GetInstance()->getIntegerForKey(kRecord);
    if (const FresherStage* const stage = findFresherStage(saved)) {
        fresherState().money = stage->gold;
        fresherState().rmb = 0;
    }
    // A record of FRESHER_DONE starts the album's tutorial, while FRESHER_COMPOSE_DONE has no row
    // and so leads to the home screen.
    runFresherScene(saved == FRESHER_DONE ? FRESHER_COMPOSE : static_cast<FRESHER_STAGE>(saved));
    return true;
}

void TutorialsManagerLayer::runFresherScene(FRESHER_STAGE wanted) {
    if (m_lesson)
        m_lesson->removeFromParent();
    m_lesson = nullptr;
    m_stage = wanted;
    const FresherStage* const stage = findFresherStage(wanted);
    // The jump is deferred because this call may still be inside init.
    if (!stage)  // all stages have been finished
        return after(0, [] { JumpScene(SCENE_HOME); });
    m_lesson = create<Lesson>(stage->steps());
    // The level test compares enum values, not row positions in kStages, so renumbering the stages
    // can change the level shown.
    if (wanted == FRESHER_COMPOSE)  // the album's tutorial comes later and shows the player's own money
        m_lesson->player = playerHimself();
    else
        m_lesson->player = {.level = wanted < FRESHER_4_9 ? 1 : 2,
                            .name = g_my_player_info.name,
                            .gold = fresherState().money,
                            .gems = fresherState().rmb};
    // The callbacks hold a pointer into kStages, which outlives every lesson, so the row stays
    // valid even after runFresherScene has removed the lesson that called.
    m_lesson->ended = [this, stage] { finish(*stage); };
    m_lesson->skipped = [this, stage] { skip(*stage); };
    addChild(m_lesson);
}

void TutorialsManagerLayer::finish(const FresherStage& stage) {
    // FRESHER_NONE leaves the record as it was. FRESHER_TASK saves nothing, for example, so a
    // player who quits during the farewell resumes at FRESHER_TASK, as FRESHER_4_10 recorded it.
    if (stage.saved != FRESHER_NONE)
        ServerRecord::GetInstance()->setIntegerForKey(kRecord, stage.saved);
    // A following stage takes precedence, so a row's scene counts only where next is FRESHER_NONE.
    if (stage.next != FRESHER_NONE)
        return runFresherScene(stage.next);
    GameSceneManager* const scenes = GameSceneManager::SharedGameSceneManager();
    if (stage.throughLoading) {
        LoadingScene::SetNextScene(stage.scene);
        scenes->RunSceneWithSceneID(SCENE_LOADING, this);
    } else {
        JumpScene(stage.scene);
    }
    if (scenes->GetCurrentSceneLayer() == this)  // the wanted screen isn't open to the player yet
        JumpScene(SCENE_HOME);
}

// Skipping to another stage records nothing by itself: from FRESHER_4_8 it leads to FRESHER_LAST,
// and only finishing that one saves FRESHER_DONE. Without a target, a skip counts as a normal
// finish.
void TutorialsManagerLayer::skip(const FresherStage& stage) {
    if (stage.skippedTo == FRESHER_NONE)
        finish(stage);
    else
        runFresherScene(stage.skippedTo);
}
