// The stages of the tutorial. Each stage is a list of steps. `TutorialsManagerLayer` plays the stages in
// order and saves how far the player has come.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Classes/core/SceneId.h"
#include "Classes/core/state/State.h"
#include "Classes/screens/tutorial/Lesson.h"

// The server stores the number of the next stage under the key "tutorialsScene".
enum FRESHER_STAGE : int {
    FRESHER_MOVIE,
    FRESHER_4_3,  // the Lamplighter tells of the past
    FRESHER_4_4,  // the battle that was almost won
    FRESHER_4_5,  // why the player is needed; then he chooses a hero and a name
    FRESHER_4_7,  // strengthening
    FRESHER_4_8,  // the player's first own battle
    FRESHER_4_9,  // ten draws
    FRESHER_EVOLUTION,
    FRESHER_4_10,  // tasks
    FRESHER_TASK,  // the reward of a task
    FRESHER_DONE,
    FRESHER_COMPOSE,  // composing a hero, on the first visit to the album
    FRESHER_COMPOSE_DONE,
    FRESHER_LAST = 100,  // the farewell, also after "Skip" in FRESHER_4_7 to FRESHER_TASK; never saved
    FRESHER_NONE = -1,
};

struct FresherStage {
    FRESHER_STAGE stage;
    std::vector<LessonStep> (*steps)();
    int gold;  // gold that the pages show when the tutorial is resumed at this stage
    // --- at the stage's end
    FRESHER_STAGE saved;      // FRESHER_NONE: saves nothing
    FRESHER_STAGE next;       // FRESHER_NONE: opens `scene`
    FRESHER_STAGE skippedTo;  // the stage after "Skip"; FRESHER_NONE: as if this stage had been finished
    SCENE_ID scene = SCENE_NONE;
    bool throughLoading = false;
};
// Returns null if there is no stage with this number.
const FresherStage* findFresherStage(int stage);

// The hero and the money that the tutorial's pages show. Lessons change this money, not the player's own.
struct FresherState {
    int selectedHeroId = 131014;  // the card into which the player's leader evolves
    int money = 30065, rmb = 0;
};
inline FresherState& fresherState() {
    return state<FresherState>();
}

// Convert between the forms of the five starting heroes: from white to blue, and from blue to green. Other
// cards are returned unchanged.
int getTutorialLeaderConfig(int starterHero);
int getOriginalLeaderConfig(int tutorialCard);
// The leader's card before he evolves.
inline int baseLeader() {
    return getOriginalLeaderConfig(fresherState().selectedHeroId);
}

// --- the stages' steps, a file for each group
std::vector<LessonStep> openingMovie();
std::vector<LessonStep> firstTale();
std::vector<LessonStep> firstTeam();
std::vector<LessonStep> theNightAfter();
std::vector<LessonStep> strengthening();
std::vector<LessonStep> secondBattle();
std::vector<LessonStep> evolution();
std::vector<LessonStep> tenDraws();
std::vector<LessonStep> tasks();
std::vector<LessonStep> taskReward();
std::vector<LessonStep> farewell();
std::vector<LessonStep> composing();

// --- shared by several stages
// Taps that many steps use.
inline const LessonTap kShowMe{.button = {"btn1"}}, kShowMeFromAbove{.button = {"btn1"}, .fromAbove = true};
inline const LessonTap kGoOn{.button = {"done_btn"}};
void showBaseLeader(LessonPage& page);
// `writeStats` writes a card's attributes, and beside them those after an improvement.
struct Grade {
    int level, stars;
};
void writeStats(LessonPage& page, int now, Grade nowAt, int next, Grade nextAt);
// A battle record from the game's files, played above the lesson. `cutAfter`: seconds after which the battle
// breaks off and its picture fades; negative: it plays to the end.
struct LessonBattle {
    std::string record;
    bool canSkip = false;
    float cutAfter = -1;
};
void playBattle(Lesson& lesson, const LessonBattle& battle, std::function<void()> done);
