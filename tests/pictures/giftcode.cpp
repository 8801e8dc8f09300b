// The page for gift codes: empty, with a code typed in, and with a code refused.
#include "engine/window.h"
#include "tests/support/fingers.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

void type(const char* code) {
    fingers::tap(engine::Point{320, 720});
    engine::keyboardUser()->insertText(code);
}

const Pictures kGiftCode{
    "giftcode",
    {{"empty", SCENE_GIFT_CODE, [] { becomeSamplePlayer(); }},
     {"typed", SCENE_GIFT_CODE, [] { becomeSamplePlayer(); }, 1, [] { type("LANTERNS"); }},
     {"wrong", SCENE_GIFT_CODE, [] { becomeSamplePlayer(); }, 1,
      [] {
          type("WMWMWMWMWMWM");
          tapButton("Open it");
      }}}};

}  // namespace
