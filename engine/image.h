// Pictures as pixels in memory, and their files.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/geometry.h"

namespace engine {

// The pixels of a picture: 8-bit red, green, blue, alpha, top row first.
struct Image {
    int width = 0, height = 0;
    std::vector<std::uint8_t> pixels;
};
std::optional<Image> readImage(std::string_view name);
bool writeImage(const Image& image, const std::string& path);

// Multiplies the colours with their alpha, as drawing needs them.
void multiplyWithAlpha(Image& image);

// Reads a picture and multiplies its colours with alpha; much faster if the art build has already done so.
// Reuses the memory of `image`: `pixels` may end with bytes of an earlier picture. Any thread may call.
bool readMultiplied(std::string_view name, Image& image);

// Width and height in pixels, read from the head of the file.
std::optional<Size> pictureSize(std::string_view name);

}  // namespace engine
