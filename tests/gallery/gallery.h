// Every widget in every state, a page for each kind. `./play --gallery` turns the pages; a part of no game.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Classes/core/names.h"
#include "engine/node.h"

struct GalleryPage {
    std::string name;
    std::function<void(Layer& page)> fill;
    float seconds = 1;     // until it can be judged on a picture
    float titleAt = 1104;  // free of what the page shows
};
const std::vector<GalleryPage>& galleryPages();
void openGallery(std::size_t page);
