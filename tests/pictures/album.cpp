// The album of heroes and the bonus that it gives.
#include "Classes/core/state/CardState.h"
#include "tests/support/fingers.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// Sets up the player, the items and the album's place. The state is replaced as a whole, so
// nothing of an earlier picture's album remains.
void collector(int tab, int page = 0) {
    becomeSamplePlayer();
    holdItems({{40, 12}, {143034, 7}, {153048, 30}});
    albumState() = {.tab = tab, .page = page};
}

const Pictures kAlbum{"album",
                      {{"all", SCENE_CARD_ALBUM, [] { collector(0); }},
                       {"page", SCENE_CARD_ALBUM, [] { collector(0, 3); }},
                       {"orange", SCENE_CARD_ALBUM, [] { collector(3, 99); }},
                       {"fragments", SCENE_CARD_ALBUM, [] { collector(4); }},
                       {"no_fragments", SCENE_CARD_ALBUM,
                        [] {
                            // Must come before holdItems: collector sets these two items to 7 and
                            // 30, which would undo the zeros.
                            collector(4);
                            holdItems({{143034, 0}, {153048, 0}});
                        }},
                       {"bonus_agility", SCENE_CARD_ALBUM, [] { collector(0); }, 1,
                        [] {
                            // The steps run on the open album. Agility can be tapped only after
                            // Bonus has brought it up.
                            tapButton("Bonus");
                            tapButton("Agility");
                            // Sixty frames give the movements that the taps started time to end
                            // before the picture.
                            for (int i = 0; i < 60; ++i)
                                fingers::frame();
                        }},
                       {"bonus", SCENE_CARD_ALBUM, [] { collector(0); }, 1,
                        [] {
                            tapButton("Bonus");
                            for (int i = 0; i < 60; ++i)
                                fingers::frame();
                        }}}};

}  // namespace
