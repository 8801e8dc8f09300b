// Shows a page of the gallery with its title and arrows, and adds all pages to the picture run.
#include "tests/gallery/gallery.h"

#include <climits>

#include "engine/control_button.h"
#include "engine/director.h"
#include "engine/label.h"
#include "engine/sprite.h"
#include "tests/support/pictures.h"
#include "tests/support/sample_player.h"

namespace {

// Builds a fresh scene for a gallery page and hands it to the director before the page is filled.
// The arrows on each scene call `openGallery` again with a neighbour's index, so no current page
// is stored. The same function serves the picture run.
void addTurner(Scene& scene, const char* sign, Point place, std::size_t target) {
    const auto button = ControlButton::make(sign, "Helvetica-Bold", 44);
    button->setPosition(place);
    button->setTouchNumber(INT_MIN);  // takes touches before any box on the page
    button->onClick([target] { openGallery(target); });
    scene.addChild(button, 10'000);
}

// Built before `main` starts, which works because `galleryPages()` creates its list on the first
// call.
const Pictures kGallery{"gallery", [] {
                            std::vector<PictureState> states;
                            for (std::size_t i = 0; i < galleryPages().size(); ++i)
                                states.push_back({galleryPages()[i].name, SCENE_NONE, [i] { openGallery(i); },
                                                  galleryPages()[i].seconds});
                            return states;
                        }()};

}  // namespace

void openGallery(std::size_t index) {
    const auto& pages = galleryPages();
    // Each page starts from the sample player, whatever the previous page changed.
    becomeSamplePlayer();
    auto scene = create<Scene>();
    if (const auto background = Sprite::fromFile("back_all.png")) {
        background->setPosition(320, 568);
        scene->addChild(background);
    }
    const auto title = TextLabel::make(pages[index].name, "Helvetica-Bold", 26);
    title->setPosition(320, pages[index].titleAt);
    scene->addChild(title, 10'000);
    // Adding the size first keeps the unsigned index from going below zero: with 20 pages, page 0
    // leads back to (0 + 19) % 20 = 19.
    addTurner(*scene, "<", {60, pages[index].titleAt}, (index + pages.size() - 1) % pages.size());
    addTurner(*scene, ">", {580, pages[index].titleAt}, (index + 1) % pages.size());
    auto page = create<Layer>();
    scene->addChild(page);
    director().replace(scene);
    pages[index].fill(*page);
}
