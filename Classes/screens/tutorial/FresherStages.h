// What a newcomer is shown, stage by stage. Each stage is a list of steps; `TutorialsManagerLayer` plays them
// in their order and remembers how far he has come.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Classes/core/SceneId.h"
#include "Classes/core/state/State.h"
#include "Classes/screens/tutorial/Lesson.h"

// The numbers are kept by the server, under "tutorialsScene": the stage that comes next.
enum FRESHER_STAGE : int {
    FRESHER_MOVIE,
    FRESHER_4_3,  // the Lamplighter tells of the old days
    FRESHER_4_4,  // the battle that was almost won
    FRESHER_4_5,  // why it needs the player; then he chooses a hero and a name
    FRESHER_4_7,  // strengthening
    FRESHER_4_8,  // a battle of his own
    FRESHER_4_9,  // ten draws
    FRESHER_EVOLUTION,
    FRESHER_4_10,  // tasks
    FRESHER_TASK,  // and their reward
    FRESHER_DONE,
    FRESHER_COMPOSE,  // on the first visit to the album
    FRESHER_COMPOSE_DONE,
    FRESHER_LAST = 100,  // the farewell, also of who skips the rest; never saved
    FRESHER_NONE = -1,
};

struct FresherStage {
    FRESHER_STAGE stage;
    std::vector<LessonStep> (*steps)();
    int gold;  // of the example when it begins, for who comes back to it
    // --- at its end
    FRESHER_STAGE saved;      // FRESHER_NONE: nothing new is saved
    FRESHER_STAGE next;       // FRESHER_NONE: a scene follows
    FRESHER_STAGE skippedTo;  // FRESHER_NONE: who skips it has ended it
    SCENE_ID scene = SCENE_NONE;
    bool throughLoading = false;
};
// Null for a number that names no stage.
const FresherStage* findFresherStage(int stage);

// The example that the pages tell: its purse changes as a real one would.
struct FresherState {
    int selectedHeroId = 131014;  // the card that the player's leader becomes
    int money = 30065, rmb = 0;
};
inline FresherState& fresherState() {
    return state<FresherState>();
}

// The forms of the five first heroes, from white over green to blue; any other card is its own.
int getTutorialLeaderConfig(int starterHero);
int getOriginalLeaderConfig(int tutorialCard);
// The leader before he evolves.
inline int baseLeader() {
    return getOriginalLeaderConfig(fresherState().selectedHeroId);
}

// --- one file each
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

// --- what several of them show
// The button of pages that begin with a talk, and that of the picture book.
inline const LessonTap kShowMe{.button = {"btn1"}}, kShowMeFromAbove{.button = {"btn1"}, .fromAbove = true};
inline const LessonTap kGoOn{.button = {"done_btn"}};
void showBaseLeader(LessonPage& page);
// A card's attributes beside those that it will have.
struct Grade {
    int level, stars;
};
void writeStats(LessonPage& page, int now, Grade nowAt, int next, Grade nextAt);
// A record from the game's own files is fought on the lesson itself. `cut`: it breaks off after that time of
// the battle's clock, and its picture dissolves.
struct LessonBattle {
    std::string record;
    bool canSkip = false;
    float cutAfter = -1;
};
void playBattle(Lesson& lesson, const LessonBattle& battle, std::function<void()> done);
