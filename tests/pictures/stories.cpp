// The stories that introduce a feature on the first visit, the guide, and an opening that the game doesn't
// show.
#include "Classes/core/GameSceneManager.h"
#include "Classes/screens/tutorial/GodMemoryLayer.h"
#include "Classes/screens/tutorial/StartCinema.h"
#include "Classes/ui/Q9_ScrollView.h"
#include "tests/support/newcomer.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// Plays a tutorial up to a chosen moment, opens guide articles and shows the opening, each for one
// picture. at does the main work: it jumps to a story's scene and lets newcomer::playStep act as
// the player until the Lesson reaches the step in Moment. skill, gear, gifts and team bind it to a
// scene and stage. Their entries name SCENE_NONE and have no preparation, because at sets up the
// player and jumps by itself. guide instead lets the entry open the article list and then finds
// the topic by its label.
struct Moment {
    int step = 0;
    bool talks = false;    // true: while a dialogue is open
    double seconds = 0.5;  // played before the picture is taken
    bool pressed = false;  // true: after the tap that this step asks for
};

std::function<void()> at(SCENE_ID scene, Moment moment, ENUM_GOD_MEMORY stage = GOD_MEMORY_SKILL) {
    return [=] {
        becomeSamplePlayer();
        // The stage is set before the jump, so that the story's scene can start with the right
        // one.
        GodMemoryLayer::setMainStage(stage);
        JumpScene(scene);
        playUnseen(2);
        // The limit ends the search if the step is never reached. Without it, a story that gets
        // stuck would hang the run.
        for (int i = 0; i < 400; ++i) {
            // Looked up anew in each round, because playing a step can remove the lesson. If it is
            // gone, the loop ends and the picture shows whatever is there.
            const auto* const lesson = sight::find<Lesson>();
            // At the right step, {0, true} stops at once, even with a dialogue open, while {0}
            // plays on until the TalkBox has gone.
            if (!lesson || (lesson->step() == moment.step && (moment.talks || !sight::find<TalkBox>())))
                break;
            newcomer::playStep();
            playUnseen(0.2);
        }
        // The tap comes after the search and before the last seconds. "skill_flies" asks for 0
        // seconds and so catches the moment right after the tap, and "gear_grows" lets one second
        // pass.
        if (moment.pressed)
            newcomer::playStep();
        playUnseen(moment.seconds);
    };
}
PictureState skill(const char* name, Moment moment) {
    return {name, SCENE_NONE, {}, 0.1f, at(SCENE_STORY, moment)};
}
// Uses the same scene as skill; only the stage decides which of the two stories is told.
PictureState gear(const char* name, Moment moment) {
    return {name, SCENE_NONE, {}, 0.1f, at(SCENE_STORY, moment, GOD_MEMORY_EQUIPMENT)};
}
PictureState gifts(const char* name, Moment moment) {
    return {name, SCENE_NONE, {}, 0.1f, at(SCENE_FRIEND_GIFT_TUTORIAL, moment)};
}
PictureState team(const char* name, Moment moment) {
    return {name, SCENE_NONE, {}, 0.1f, at(SCENE_PVP_TEAM_TUTORIAL, moment)};
}

// The game doesn't use `StartCinema`, so no scene id leads to it.
std::function<void()> cinema(int presses) {
    return [presses] {
        const auto scene = create<Scene>();
        scene->addChild(create<StartCinema>());
        director().replace(scene);
        // The scene needs a moment to start before it can take the taps below.
        playUnseen(0.3);
        for (int i = 0; i < presses; ++i) {
            fingers::tap(engine::Point{320, 300});
            playUnseen(0.1);
        }
    };
}

// The topic is captured as a pointer, not as a copy, so it must outlive the table. String literals
// do.
PictureState guide(const char* name, const char* topic) {
    return {name, SCENE_GUIDE_ARTICLE, [] { becomeSamplePlayer(); }, 1.5f,
            [topic] {
                // An empty topic leaves the list at its top, as in "top".
                if (!*topic)
                    return;
                auto* const page = sight::find<Q9_ScrollView>();
                page->setOffset({0, page->smallestOffset().y + 100});  // scrolls to the last topics
                // Lets the list settle at its new offset, so that the tap lands where the button
                // is now.
                playUnseen(0.1);
                sight::visit(*director().runningScene(), [topic](Node& node) {
                    // The text must match exactly, and the label must sit directly in a button, so
                    // a plain heading with the same words is passed over. A topic without a match,
                    // such as "none", leaves the list scrolled but opens nothing.
                    if (auto* const label = dynamic_cast<Label*>(&node); label && label->text() == topic)
                        if (auto* const button = dynamic_cast<ControlButton*>(label->parent()))
                            fingers::tap(*button);
                });
            }};
}

// The values in braces follow the order of Moment's fields: {3, false, 4} means step 3, no open
// dialogue and 4 seconds.
const Pictures kStories{"stories",
                        {skill("skill_talk", {0, true}),
                         skill("skill_begin", {0}),
                         skill("skill_train", {1}),
                         skill("skill_flies", {1, false, 0, true}),
                         skill("skill_done", {2}),
                         gear("gear_talk", {0, true}),
                         gear("gear_begin", {0}),
                         gear("gear_store", {1}),
                         gear("gear_drawn", {3, false, 4}),
                         gear("gear_chest", {4}),
                         gear("gear_six_talk", {5, true}),
                         gear("gear_six", {5}),
                         gear("gear_wear", {6}),
                         gear("gear_bag", {7}),
                         gear("gear_fits", {8}),
                         gear("gear_anvil", {9}),
                         gear("gear_feed", {11}),
                         gear("gear_pick", {12}),
                         gear("gear_picked", {13}),
                         gear("gear_bench", {14}),
                         gear("gear_grows", {14, false, 1, true}),
                         gear("gear_done", {15}),
                         gifts("gifts_talk", {0, true}),
                         gifts("gifts_wish", {1}),
                         gifts("gifts_last", {4, true}),
                         team("team_talk", {0, true}),
                         team("team_sign", {1}),
                         {"cinema", SCENE_NONE, {}, 1.5f, cinema(0)},
                         {"cinema_turned", SCENE_NONE, {}, 0.1f, cinema(11)}}};

const Pictures kGuide{"guide",
                      {{"cover", SCENE_RAIDERS, [] { becomeSamplePlayer(); }},
                       guide("top", ""),
                       guide("topics", "none"),  // only scrolls to the end of the list
                       guide("types", "Hero types"),
                       guide("skills", "Hero skills"),
                       guide("places", "Places in a team"),
                       guide("colours", "Colours"),
                       guide("stages", "Stages"),
                       guide("fragments", "Fragments"),
                       guide("strengthening", "Strengthening"),
                       guide("evolving", "Evolving"),
                       guide("better_skills", "Better skills"),
                       guide("helpers", "Help from friends"),
                       guide("tasks", "Tasks"),
                       guide("store", "The store"),
                       guide("gear", "Gear"),
                       guide("bag", "A larger bag"),
                       guide("gear_colours", "Colours of gear"),
                       guide("stronger", "Stronger gear")}};

}  // namespace
