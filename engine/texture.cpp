// Pictures from files to the graphics device, and the cache that keeps one of each.
#include "engine/texture.h"

#include <png.h>

#include <algorithm>
#include <cstring>
#include <memory>
#include <unordered_map>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/device.h"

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

// Only the head of the file is read here.
PngImage openPng(const std::string& content) {
    PngImage image(new png_image{});
    image->version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(image.get(), content.data(), content.size()))
        return nullptr;
    if (image->width > kLargestSide || image->height > kLargestSide)
        return nullptr;
    return image;
}

struct TextureCache {
    std::unordered_map<std::string, Ref<Texture>> textures;
    std::unordered_map<std::string, std::optional<Size>> sizes;
    std::vector<Texture*> living;
};
TextureCache& cache() {
    static auto* instance = new TextureCache;
    return *instance;
}

}  // namespace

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

void divideByAlpha(Image& image) {
    for (std::size_t i = 0; i + 3 < image.pixels.size(); i += 4) {
        const unsigned alpha = image.pixels[i + 3];
        if (alpha == 255 || alpha == 0)
            continue;
        for (int channel = 0; channel < 3; ++channel)
            image.pixels[i + channel] = static_cast<std::uint8_t>(
                std::min(255u, (image.pixels[i + channel] * 255u + alpha / 2) / alpha));
    }
}

std::optional<Image> readImage(std::string_view name) {
    const auto content = readFile(name);
    const PngImage png = content ? openPng(*content) : nullptr;
    if (!png) {
        logError("picture %s: %s", name, content ? "is damaged or too large" : "cannot be read");
        return std::nullopt;
    }
    png->format = PNG_FORMAT_RGBA;
    Image image{static_cast<int>(png->width), static_cast<int>(png->height), {}};
    image.pixels.resize(PNG_IMAGE_SIZE(*png));
    if (!png_image_finish_read(png.get(), nullptr, image.pixels.data(), 0, nullptr)) {
        logError("picture %s: %s", name, png->message);
        return std::nullopt;
    }
    return image;
}

bool writeImage(const Image& image, const std::string& path) {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    png.width = image.width;
    png.height = image.height;
    png.format = PNG_FORMAT_RGBA;
    return png_image_write_to_file(&png, path.c_str(), 0, image.pixels.data(), 0, nullptr) != 0;
}

Texture::Texture(Image image, std::string source)
    : m_width(image.width), m_height(image.height), m_source(std::move(source)) {
    multiplyWithAlpha(image);
    upload(image);
    if (m_source.empty())
        m_kept = std::move(image);
    cache().living.push_back(this);
}

Texture::Texture(int width, int height, float pixelsPerPoint)
    : m_width(width),
      m_height(height),
      m_pixelsPerPoint(pixelsPerPoint),
      m_name(device().makeTexture(width, height, nullptr)) {
    cache().living.push_back(this);
}

Texture::~Texture() {
    std::erase(cache().living, this);
    device().dropTexture(m_name);
}

void Texture::upload(const Image& image) {
    m_name = device().makeTexture(image.width, image.height, image.pixels.data());
}

void Texture::reload() {
    std::optional<Image> image;
    if (!m_source.empty() && device().isReal() && (image = readImage(m_source)))
        multiplyWithAlpha(*image);
    m_lost = !image && m_kept.pixels.empty();
    if (m_lost)
        m_name = device().makeTexture(m_width, m_height, nullptr);
    else
        upload(image ? *image : m_kept);
    if (std::exchange(m_smooth, false))
        keepSmooth();
}

void Texture::keepSmooth() const {
    if (m_smooth || m_source.empty())
        return;
    m_smooth = true;
    device().addSmallCopies(m_name);
}

void Texture::update(int x, int y, const Image& image) {
    if (!report(x >= 0 && y >= 0 && x + image.width <= m_width && y + image.height <= m_height,
                "the piece fits"))
        return;
    if (m_kept.pixels.empty())
        m_kept = {m_width, m_height,
                  std::vector<std::uint8_t>(static_cast<std::size_t>(m_width) * m_height * 4)};
    for (int row = 0; row < image.height; ++row)
        std::memcpy(&m_kept.pixels[(static_cast<std::size_t>(y + row) * m_width + x) * 4],
                    &image.pixels[static_cast<std::size_t>(row) * image.width * 4], image.width * 4u);
    device().updateTexture(m_name, x, y, image.width, image.height, image.pixels.data());
}

Texture& Texture::white() {
    static const auto* texture = new Ref<Texture>(create<Texture>(Image{1, 1, {255, 255, 255, 255}}, ""));
    return **texture;
}

Ref<Texture> loadTexture(std::string_view name) {
    const std::string path = fullPath(name);
    auto& textures = cache().textures;
    if (const auto known = textures.find(path); known != textures.end())
        return known->second;
    auto image = readImage(path);
    const Ref<Texture> texture = image ? create<Texture>(std::move(*image), path) : nullptr;
    if (texture) {
        textures.emplace(path, texture);
        cache().sizes[path] = texture->size();
    }
    return texture;
}

std::optional<Size> pictureSize(std::string_view name) {
    const std::string path = fullPath(name);
    auto& sizes = cache().sizes;
    if (const auto known = sizes.find(path); known != sizes.end())
        return known->second;
    const auto content = readFile(path);
    const PngImage png = content ? openPng(*content) : nullptr;
    if (!png)
        return std::nullopt;
    return sizes[path] = Size{static_cast<float>(png->width), static_cast<float>(png->height)};
}

void forgetTextures() {
    cache().textures.clear();
}

void reloadTextures() {
    // All old names go first: a new context hands out the same ones again.
    for (const Texture* texture : cache().living)
        device().dropTexture(texture->m_name);
    for (Texture* texture : cache().living)
        texture->reload();
}

}  // namespace engine
