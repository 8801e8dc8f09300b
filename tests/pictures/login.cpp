// The screens from the title to the home page, and the boxes and toasts that may cover them.
#include "Classes/core/PlatformServices.h"
#include "Classes/core/PlayerState.h"
#include "Classes/core/ServerRecord.h"
#include "Classes/screens/login/UpdateResourceLayer.h"
#include "Classes/ui/Effects.h"
#include "Classes/ui/TalkBox.h"
#include "engine/director.h"
#include "tests/support/fingers.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// Shows the way from the title to the home page, and lays alerts, toasts, a talk box and an update
// layer over these screens. The login states mostly have no preparing function, since nobody has
// logged in yet, while the home states begin with a sample player. What covers a screen is added
// by an act, because it needs a running scene beneath it.
void beKnown() {
    becomeSamplePlayer();
    ServerRecord::GetInstance()->setIntegerForKey("rookies_guid", 1);
}

// The first button agrees, the second declines, and further ones all say "Perhaps", so four
// buttons show that label twice. The buttons have empty callbacks.
void alert(std::size_t buttons, const char* question = "The server does not answer. Shall we try again?") {
    std::vector<AlertButton> list;
    for (std::size_t i = 0; i < buttons; ++i)
        list.push_back({i == 0 ? "Yes, please" : i == 1 ? "Not now" : "Perhaps", {}});
    ShowAlertView(question, list);
}

// The first tap is the one that state "details" makes alone; the second lands on what it has
// opened. The points are fixed, so moving these controls means changing them here too.
void tapRename() {
    fingers::tap(Point{150, 1080});
    fingers::tap(Point{450, 392});
}

// Twelve times a sentence of 60 characters makes a question of 720 characters.
void askAtLength() {
    std::string text;
    for (int i = 0; i < 12; ++i)
        text += "The road over the pass is closed until the snow has melted. ";
    ShowAlertView(text, {{"Wait", {}}, {"Go around", {}}});
}

void talk() {
    auto box = create<TalkBox>();
    _TalkBoxContent page;
    page.speaker = 121014;
    page.text = "There you are. The road is long, and the shadows are longer. Shall we?";
    box->AddContent(page);
    director().runningScene()->addChild(box, 1000);
}

// Shows an update that is half downloaded or, with `all`, one whose files the game is loading.
void update(bool all) {
    // The delegate ignores all calls. It is static because the layer receives it by reference and
    // stays in the scene after this function has returned.
    static struct : UpdateResourceDelegate {
        void enableAllBtns(bool) override {}
        void onUpdateError(ErrorCode) override {}
        void onUpdateSuccess() override {}
        void reloadResourceCompleteCallback() override {}
    } nobody;
    auto layer = create<UpdateResourceLayer>(nobody);
    director().runningScene()->addChild(layer, 5000);
    layer->onProgress(55, 48'000'000);
    if (all)
        layer->reloadConfigAndPictures();
}

const Pictures kLogin{"login",
                      {{"title", SCENE_COVER, {}, 2},
                       {"server_error", SCENE_COVER, {}, 1, [] { alert(1); }},
                       {"update", SCENE_COVER, {}, 1, [] { update(false); }},
                       {"update_end", SCENE_COVER, {}, 1, [] { update(true); }},
                       {"servers", SCENE_CHOOSE_SERVER, {}},
                       {"hero", SCENE_CHOOSE_ROLE, {}},
                       {"hero_talk", SCENE_CHOOSE_ROLE, {}, 1, talk},
                       {"name", SCENE_REGISTER_NAME, {}}}};

const Pictures kHome{
    "home",
    {{"team", SCENE_HOME, beKnown, 2},
     {"two_members", SCENE_HOME,
      [] {
          // Two members with three places, so one place stays free.
          becomeSamplePlayer(2);
          g_my_player_info.extra = 3;
      },
      2},
     {"newcomer", SCENE_HOME,
      [] {
          // The opposite of beKnown: the setting for the guide is 0, and the player is at the very
          // start with one member.
          becomeSamplePlayer(1);
          g_my_player_info.level = 1;
          g_my_player_info.exp = 0;
          ServerRecord::GetInstance()->setIntegerForKey("rookies_guid", 0);
      },
      1.5f},
     {"details", SCENE_HOME, beKnown, 1,
      [] {
          fingers::tap(Point{150, 1080});
      }},
     {"more", SCENE_HOME, beKnown, 1,
      [] {
          fingers::tap(Point{580, 78});
      }},
     {"question", SCENE_HOME, beKnown, 1, [] { alert(2); }},
     {"three_ways", SCENE_HOME, beKnown, 1, [] { alert(3, "Would you like to hear a story?"); }},
     {"four_ways", SCENE_HOME, beKnown, 1, [] { alert(4, "Make room in your card bag first."); }},
     {"long_question", SCENE_HOME, beKnown, 1, askAtLength},
     {"toast", SCENE_HOME, beKnown, 1, [] { ShowLightweightNotification("The gate opens at level 30"); }},
     {"rename", SCENE_HOME, beKnown, 1, tapRename},
     {"rename_free", SCENE_HOME,
      [] {
          beKnown();
          g_canChangeName = true;
      },
      1, tapRename}}};

}  // namespace
