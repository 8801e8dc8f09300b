// The gallery: pages of widgets in their states, opened by `./play --gallery` and `./play --pictures`.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Classes/core/names.h"
#include "engine/node.h"

struct GalleryPage {
    std::string name;
    std::function<void(Layer& page)> fill;
    float seconds = 1;     // played before the page's picture is taken
    float titleAt = 1104;  // y of the title and of the arrows beside it
};
const std::vector<GalleryPage>& galleryPages();
void openGallery(std::size_t page);
