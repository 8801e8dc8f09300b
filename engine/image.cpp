// Reads and writes PNG files. Files of the art build also contain the pixels in a form that is faster to
// read, in a chunk that other programs ignore.
#include "engine/image.h"

#include <lz4frame.h>
#include <png.h>
#include <zlib.h>

#include <algorithm>
#include <cstring>
#include <fstream>
#include <memory>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/picture_head.h"

namespace engine {
namespace {

constexpr std::uint32_t kLargestSide = 4096;

struct FreeImage {
    void operator()(png_image* image) const {
        png_image_free(image);
        delete image;
    }
};
using PngImage = std::unique_ptr<png_image, FreeImage>;

// Reads the picture's size, but no pixels yet. Null if the file is damaged or the picture is too large.
PngImage openPng(const std::string& content) {
    PngImage image(new png_image{});
    image->version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(image.get(), content.data(), content.size()))
        return nullptr;
    if (image->width > kLargestSide || image->height > kLargestSide)
        return nullptr;
    return image;
}

bool readPng(std::string_view name, const std::optional<std::string>& content, Image& image) {
    const PngImage png = content ? openPng(*content) : nullptr;
    if (!png) {
        logError("picture %s: %s", name, content ? "is damaged or too large" : "cannot be read");
        return false;
    }
    png->format = PNG_FORMAT_RGBA;
    image.width = static_cast<int>(png->width);
    image.height = static_cast<int>(png->height);
    image.pixels.resize(PNG_IMAGE_SIZE(*png));
    if (png_image_finish_read(png.get(), nullptr, image.pixels.data(), 0, nullptr))
        return true;
    logError("picture %s: %s", name, png->message);
    return false;
}

// --- the start of a file: its signature, the chunk with the picture's size, the chunk with packed pixels

constexpr std::size_t kHead = 33, kFirstChunk = 8, kChunkHead = 8, kChecksum = 4;
constexpr std::string_view kSignature = "\x89PNG\r\n\x1a\n";
constexpr std::string_view kPackedPixels = "lzPX", kFinePixels = "lzFX";  // fine: 2 pixels to the point

std::uint32_t numberAt(std::string_view bytes, std::size_t at) {
    std::uint32_t number = 0;
    for (const char byte : bytes.substr(at, 4))
        number = number << 8 | static_cast<std::uint8_t>(byte);
    return number;
}

// Returns width and height, or nothing if `content` is no PNG file or the picture is too large.
std::optional<std::pair<std::uint32_t, std::uint32_t>> sizeIn(std::string_view content) {
    if (content.size() < kHead || !content.starts_with(kSignature) || content.substr(12, 4) != "IHDR")
        return std::nullopt;
    const std::uint32_t width = numberAt(content, 16), height = numberAt(content, 20);
    if (width == 0 || height == 0 || width > kLargestSide || height > kLargestSide)
        return std::nullopt;
    return std::pair(width, height);
}

// The contents of the chunk that begins at `at`; empty if it is damaged.
std::string_view chunkAt(std::string_view content, std::size_t at) {
    const std::size_t length = numberAt(content, at), end = at + kChunkHead + length;
    if (content.size() < end + kChecksum)
        return {};
    const auto* const start = reinterpret_cast<const Bytef*>(content.data() + at + 4);
    if (crc32(0, start, static_cast<uInt>(4 + length)) != numberAt(content, end))
        return {};
    return content.substr(at + kChunkHead, length);
}

// Pixels per point of the picture, or 0 if the file has no packed pixels.
float packedScale(std::string_view content) {
    if (content.size() <= kHead + kChunkHead)
        return 0;
    const std::string_view name = content.substr(kHead + 4, 4);
    return name == kPackedPixels ? 1.0f : name == kFinePixels ? 2.0f : 0.0f;
}

// Fills exactly `size` bytes. False if the data is damaged or has another length.
bool unpack(std::string_view packed, std::uint8_t* pixels, std::size_t size) {
    LZ4F_dctx* context = nullptr;
    if (LZ4F_isError(LZ4F_createDecompressionContext(&context, LZ4F_VERSION)))
        return false;
    const std::unique_ptr<LZ4F_dctx, decltype(&LZ4F_freeDecompressionContext)> owner(
        context, LZ4F_freeDecompressionContext);
    const LZ4F_decompressOptions_t options{.stableDst = 1};
    std::size_t written = 0, wanted = 1;  // `wanted` is 0 when all is unpacked
    while (wanted != 0 && !packed.empty()) {
        std::size_t taken = packed.size(), given = size - written;
        wanted = LZ4F_decompress(context, pixels + written, &given, packed.data(), &taken, &options);
        if (LZ4F_isError(wanted) || (taken == 0 && given == 0))
            return false;
        packed.remove_prefix(taken);
        written += given;
    }
    return wanted == 0 && written == size;
}

bool readPacked(std::string_view content, Image& image) {
    const auto size = sizeIn(content);
    if (!size || chunkAt(content, kFirstChunk).empty())
        return false;
    const std::string_view packed = chunkAt(content, kHead);
    if (packed.empty())
        return false;
    const std::size_t bytes = std::size_t{4} * size->first * size->second;
    if (image.pixels.size() < bytes)
        image.pixels.resize(bytes);
    image.width = static_cast<int>(size->first);
    image.height = static_cast<int>(size->second);
    return unpack(packed, image.pixels.data(), bytes);
}

}  // namespace

std::optional<Image> readImage(std::string_view name) {
    Image image;
    return readPng(name, readFile(name), image) ? std::optional(std::move(image)) : std::nullopt;
}

bool readMultiplied(std::string_view name, Image& image) {
    const auto content = readFile(name);
    const bool isPacked = content && packedScale(*content) > 0;
    if (isPacked && readPacked(*content, image))
        return true;
    if (!readPng(name, content, image))
        return false;
    if (isPacked)
        logWarning("picture %s: is damaged, though it can still be read", name);
    multiplyWithAlpha(image);
    return true;
}

bool writeImage(const Image& image, const std::string& path) {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    png.width = image.width;
    png.height = image.height;
    png.format = PNG_FORMAT_RGBA;
    return png_image_write_to_file(&png, path.c_str(), 0, image.pixels.data(), 0, nullptr) != 0;
}

namespace {

std::string startOf(std::string_view name) {
    std::string head(kHead + kChunkHead + 1, '\0');
    std::ifstream file(fullPath(name), std::ios::binary);
    file.read(head.data(), static_cast<std::streamsize>(head.size()));
    head.resize(static_cast<std::size_t>(file.gcount()));
    return head;
}

}  // namespace

std::optional<Size> pictureSize(std::string_view name) {
    const auto size = sizeIn(startOf(name));
    return size ? std::optional(Size{static_cast<float>(size->first), static_cast<float>(size->second)})
                : std::nullopt;
}

float pixelsPerPointOf(std::string_view name) {
    return std::max(1.0f, packedScale(startOf(name)));
}

void multiplyWithAlpha(Image& image) {
    for (std::size_t i = 0; i + 3 < image.pixels.size(); i += 4) {
        const unsigned alpha = image.pixels[i + 3];
        if (alpha == 255)
            continue;
        for (int channel = 0; channel < 3; ++channel)
            image.pixels[i + channel] =
                static_cast<std::uint8_t>((image.pixels[i + channel] * alpha + 127) / 255);
    }
}

}  // namespace engine
