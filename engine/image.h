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

// From colours as files have them to colours multiplied with their alpha.
void multiplyWithAlpha(Image& image);

// Reads a picture with its colours multiplied, many times as fast where the art build has stored them so. The
// memory of `image` is used again: it may hold more pixels than the picture has. Any thread may call.
bool readMultiplied(std::string_view name, Image& image);

// Told by the head of the file, in points.
std::optional<Size> pictureSize(std::string_view name);

}  // namespace engine
