// The tutorial, step by step.
#include "Classes/core/GameSceneManager.h"
#include "Classes/core/ServerRecord.h"
#include "tests/support/newcomer.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// Plays the tutorial to chosen moments, so that a picture can be taken there. `at` builds a
// function that resets the player, starts one stage and plays its lesson step by step; `pressed`
// runs such a function and adds one tap; `picture` wraps the result with SCENE_NONE, because the
// function opens the tutorial scene itself. kTalks is the value of `talks` that stops at an open
// dialogue.
constexpr bool kTalks = true;

// Plays a stage of the tutorial up to this step, then `seconds` more. With `talks`, it stops while the
// step's dialogue is open, otherwise after the dialogue.
std::function<void()> at(FRESHER_STAGE stage, int step, bool talks = false, double seconds = 0.5,
                         const char* name = "Emberhand") {
    // The closure copies its arguments, but of `name` it copies just the pointer: the text must
    // live as long as the closure, as string literals do.
    return [=] {
        becomeSamplePlayer();
        my_card_data_manager.AddByID(1, sampleCard(1, 111014, 1));
        g_my_player_info.name = name;
        fresherState() = {};
        // Stored before the jump, so that the scene can find its stage when it starts.
        // FRESHER_COMPOSE is stored as 10, any other stage as its own value.
        ServerRecord::GetInstance()->setIntegerForKey("tutorialsScene",
                                                      stage == FRESHER_COMPOSE ? 10 : stage);
        JumpScene(SCENE_TUTORIAL);
        playUnseen(0.1);
        if (stage == FRESHER_LAST)
            shown<TutorialsManagerLayer>().runFresherScene(stage);
        // Gives up after 400 rounds, at least 80 seconds of play, without reporting it; the
        // picture then shows whatever the tutorial has reached.
        for (int i = 0; i < 400; ++i) {
            const auto* const lesson = sight::find<Lesson>();
            // Checked before playStep, so the wanted step is reached but its own tap isn't made.
            // Without `talks`, the loop plays on until the step's dialogue has closed.
            if (!lesson || (lesson->step() == step && (talks || !sight::find<TalkBox>())))
                break;
            newcomer::playStep();
            playUnseen(0.2);
        }
        playUnseen(seconds);
    };
}
// Does the same as `at`, then the tap that the step asks for.
std::function<void()> pressed(FRESHER_STAGE stage, int step, double seconds) {
    return [=] {
        at(stage, step)();
        newcomer::playStep();
        playUnseen(seconds);
    };
}

PictureState picture(const char* name, std::function<void()> act) {
    return {name, SCENE_NONE, {}, 0.1f, std::move(act)};
}

// One step may serve several pictures: "movie" and "movie_end" are 1 and 43 seconds into step 0,
// "train_ready" and "train_eats" lie before and after the tap of step 4.
const Pictures kTutorial{
    "tutorial",
    {picture("movie", at(FRESHER_MOVIE, 0, false, 1)),
     picture("movie_end", at(FRESHER_MOVIE, 0, false, 43)),
     picture("tale", at(FRESHER_4_3, 0, kTalks)),
     picture("team_talk", at(FRESHER_4_4, 0, kTalks)),
     picture("team_carry", at(FRESHER_4_4, 0, false, 0.2)),
     picture("team_fight", at(FRESHER_4_4, 1)),
     picture("team_battle", pressed(FRESHER_4_4, 1, 4)),
     picture("night", at(FRESHER_4_5, 0, false, 0)),
     picture("night_talk", at(FRESHER_4_5, 1, kTalks)),
     picture("train_talk", at(FRESHER_4_7, 0, kTalks)),
     picture("train_begin", at(FRESHER_4_7, 0)),
     picture("train_empty", at(FRESHER_4_7, 1)),
     picture("train_choose", at(FRESHER_4_7, 2)),
     picture("train_chosen", at(FRESHER_4_7, 3)),
     picture("train_ready", at(FRESHER_4_7, 4)),
     picture("train_eats", pressed(FRESHER_4_7, 4, 0)),
     picture("train_done", at(FRESHER_4_7, 5)),
     picture("battle_begin", at(FRESHER_4_8, 0, false, 0.5, "Wolfgang Amadeus von Embershire")),
     picture("battle_map", at(FRESHER_4_8, 1)),
     picture("battle_stage", at(FRESHER_4_8, 2)),
     picture("battle_helper", at(FRESHER_4_8, 3)),
     picture("battle_team", at(FRESHER_4_8, 4)),
     picture("battle_won", at(FRESHER_4_8, 6)),
     picture("battle_loot", at(FRESHER_4_8, 7)),
     picture("evolve_begin", at(FRESHER_EVOLUTION, 0)),
     picture("evolve_heroes", at(FRESHER_EVOLUTION, 1)),
     picture("evolve_ready", at(FRESHER_EVOLUTION, 2)),
     picture("evolve_glows", pressed(FRESHER_EVOLUTION, 2, 0)),
     picture("evolve_done", at(FRESHER_EVOLUTION, 3, false, 1)),
     picture("draw_begin", at(FRESHER_4_9, 0)),
     picture("draw_store", at(FRESHER_4_9, 1)),
     picture("draw_ten", at(FRESHER_4_9, 3, false, 2)),
     picture("draw_end", at(FRESHER_4_9, 4)),
     picture("tasks_begin", at(FRESHER_4_10, 0)),
     picture("tasks_list", at(FRESHER_4_10, 1)),
     picture("reward_chest", at(FRESHER_TASK, 0)),
     picture("reward_task", at(FRESHER_TASK, 1)),
     picture("reward_taken", at(FRESHER_TASK, 2, false, 0)),
     picture("farewell", at(FRESHER_LAST, 0, kTalks)),
     picture("album_begin", at(FRESHER_COMPOSE, 0)),
     picture("album_unite", at(FRESHER_COMPOSE, 1)),
     picture("album_glows", pressed(FRESHER_COMPOSE, 1, 1)),
     picture("album_united", pressed(FRESHER_COMPOSE, 1, 4))}};

}  // namespace
