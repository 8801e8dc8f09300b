// Options, settings, social accounts, and broadcasts over the screens.
#include "engine/settings.h"
#include "Classes/core/hooks/NoticeHooks.h"
#include "Classes/net/PushHandlers.h"
#include "Classes/net/records/TaskMessages.h"
#include "Classes/screens/settings/GameGuideMenu.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// Shows the options and settings pages, and broadcasts running over several screens. Broadcasts
// enter through the push handler, as a server message would, and outlive a change of scene, so the
// order of the table matters: some pictures rely on an earlier broadcast, others clear it first.
void broadcast(OneBroadcast news) {
    Broadcasts all{.broadcasts = {std::move(news)}};
    pushHandlers().broadcasts(all);
}

void drawn() {
    broadcast({.text = "Emberhand", .kind = 1, .configId = 153048, .value = 2});
}
void talkative() {
    std::string words;
    // Repeated far beyond the width of a screen, with characters that have a meaning in format
    // strings or markup.
    for (int i = 0; i < 40; ++i)
        words += "100% <true> 中文字 & more, ";
    broadcast({.text = words, .kind = 4});
}
void player() {
    becomeSamplePlayer();
}

const Pictures kSettings{
    "settings",
    {{"options", SCENE_OPTIONS, player},
     {"accounts", SCENE_OPTIONS, player, 1, [] { GameGuideMenu::SharedInstance()->showSocialLayer(); }},
     {"switches", SCENE_SETTINGS, player},
     {"switches_turned", SCENE_SETTINGS,
      [] {
          player();
          engine::settings().setBool("BackgroundMusic", false);
          engine::settings().setBool("GameSkillEffectOff", true);
      },
      1,
      [] {
          // The screen already stands with the turned switches, so the settings can go back before
          // the next picture.
          engine::settings().setBool("BackgroundMusic", true);
          engine::settings().setBool("GameSkillEffectOff", false);
      }},
     {"broadcast_home", SCENE_HOME,
      [] {
          player();
          // The next two pictures send no broadcast themselves and rely on this one.
          drawn();
      },
      8},
     {"broadcast_goes_on", SCENE_STORE, player, 3},
     {"broadcast_arena", SCENE_PVP, player, 3},
     {"broadcast_long", SCENE_SETTINGS,
      [] {
          noticeHooks().clearMarquee();
          player();
          talkative();
      },
      12},
     {"lost", SCENE_TALK_BOX, [] {
          // Removes the long text of the picture before.
          noticeHooks().clearMarquee();
          player();
      }}}};

}  // namespace
