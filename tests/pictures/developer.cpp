// The developer's test pages, and their menu.
#include "tests/support/pictures.h"

namespace {

// Shows the developer's test pages and their menu, with no player set up for them. The particles
// page passes an empty setup only to reach the number after it, which it sets to 2.
const Pictures kDeveloper{"developer",
                          {{"menu", SCENE_DEMO_MENU},
                           {"designer", SCENE_DEMO_CCB},
                           {"table", SCENE_DEMO_TABLE},
                           {"network", SCENE_DEMO_NETWORK},
                           {"audio", SCENE_DEMO_AUDIO},
                           {"xml", SCENE_DEMO_XML},
                           {"language", SCENE_DEMO_LANGUAGES},
                           {"particles", SCENE_DEMO_PARTICLES, {}, 2},
                           {"widget", SCENE_DEMO_CCB_TEST},
                           {"socket", SCENE_DEMO_SOCKET}}};

}  // namespace
