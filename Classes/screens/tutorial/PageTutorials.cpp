// Tutorials on the first visit to a screen.
#include "Classes/screens/tutorial/PageTutorials.h"

#include "Classes/core/GameSceneManager.h"
#include "Classes/screens/tutorial/FresherStages.h"

namespace {

// Lists the pages of two short tutorials and sets where the player goes afterwards. The
// constructors hand the steps to `Lesson`, which plays them in order; a step without a tap goes on
// when its talk ends. The bar shows the player's own values.
std::vector<LessonStep> friendGifts() {
    return {{.page = "boot_5.22_0", .talk = {"5_22_0"}},
            {.page = "boot_5.22_1", .tap = kGoOn},
            {.page = "boot_5.22_2", .talk = {"5_22_2"}, .tap = kGoOn},
            {.page = "boot_5.22_3", .talk = {"5_22_3"}},
            {.page = "boot_5.22_4", .talk = {"5_22_4"}}};
}

std::vector<LessonStep> arenaTeam() {
    return {{.page = "boot_6.23", .talk = {"6_23_0"}},
            {.page = "boot_6.23_1", .tap = kGoOn},
            {.page = "boot_6.23_2", .tap = kGoOn},
            {.page = "boot_6.23_3", .talk = {"6_23_3"}}};
}

}  // namespace

FriendGiftTutorial::FriendGiftTutorial() : Lesson(friendGifts()) {
    player = playerHimself();
    // Finishing and skipping share one handler, so both lead to the same scene.
    ended = skipped = [] { JumpScene(SCENE_FRIENDS); };
}

PVPTeamTutorial::PVPTeamTutorial() : Lesson(arenaTeam()) {
    player = playerHimself();
    ended = skipped = [] { JumpScene(SCENE_EQUIP_ARMY); };
}
