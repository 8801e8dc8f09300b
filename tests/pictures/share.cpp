// The box that offers to share a great moment with friends.
#include "Classes/screens/social/SocialHelper.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// Shows the share box over the home scene with a short message and with a long mixed one. The
// sample player is set up before the dialog is opened.
void offer(const std::string& text) {
    SocialHelper::GetInstance()->openDialog(text);
}

const Pictures kShare{
    "share",
    {{"offer", SCENE_HOME, [] { becomeSamplePlayer(); }, 1,
      [] {
          offer(
              "The camp war is won! Aurel held the last tower for a whole night. Come and fight beside us.");
      }},
     {"long", SCENE_HOME, [] { becomeSamplePlayer(); }, 1,
      [] {
          std::string text;
          // size() counts bytes, not characters: one round adds 60 in UTF-8, so seven rounds end
          // at 420.
          while (text.size() < 400)
              text += "The lanterns are lit. Who comes along? 灯火已经点亮。";
          offer(text);
      }}}};

}  // namespace
