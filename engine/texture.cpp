// Textures, and the cache that keeps one for each file.
#include "engine/texture.h"

#include <algorithm>
#include <unordered_map>
#include <unordered_set>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/device.h"
#include "engine/picture_head.h"
#include "engine/picture_worker.h"

namespace engine {
namespace {

// Puts pictures on the device and shares them by file. loadTexture looks for a living texture of
// the path, then for unused pixels that are still on the device, and reads the file last. When a
// file's texture is destroyed, its device pixels normally move to the unused entries, where a
// later load picks them up. Both groups count towards one budget, but only unused entries are
// dropped to meet it. The byte counts in the cache have to change together with whatever they
// count.
constexpr std::size_t kBudget = 128u << 20;

// Pixels on the device that belong to no Texture object at the moment. The entry owns the device
// name until takeUnused hands it on.
struct Unused {
    Texture::Stored stored;
    std::uint64_t order;  // the texture with the highest order was used last
};
// living lists all Texture objects, also those without a file. livingByFile has only the one that
// a load of the path should return, so an outdated texture can be in living alone.
struct TextureCache {
    std::vector<Texture*> living;
    std::unordered_map<std::string, Texture*> livingByFile;
    std::unordered_map<std::string, Unused> unused;
    std::unordered_set<std::string> unreadable;  // files that are skipped until `forgetTextures`
    std::unordered_map<std::string, float> pixelsPerPoint;
    std::uint64_t order = 0;
    TextureMemory memory;
    std::size_t budget = kBudget;
    int filesVersion = 0;
};
TextureCache& cache() {
    // Never deleted, so a texture that is destroyed while the program exits still finds the cache.
    static auto* instance = new TextureCache;
    return *instance;
}

// Passes the device name to the caller, who has to put it into a Texture or drop it.
std::optional<Texture::Stored> takeUnused(const std::string& path) {
    const auto found = cache().unused.find(path);
    if (found == cache().unused.end())
        return std::nullopt;
    const Texture::Stored stored = found->second.stored;
    cache().memory.unused -= stored.bytes();
    cache().unused.erase(found);
    return stored;
}

// The path may be the key inside the map, as it is in dropAllUnused. takeUnused erases that key,
// so the path must not be read afterwards.
void dropUnused(const std::string& path) {
    if (const auto stored = takeUnused(path))
        device().dropTexture(stored->name);
}

void dropAllUnused() {
    while (!cache().unused.empty())
        dropUnused(cache().unused.begin()->first);
}

// With a budget of 128 MB, 100 MB living and two unused textures of 20 MB, the total of 140 drops
// the older one and stops at 120. If the living textures alone exceed the budget, the loop ends
// once no unused ones are left.
void keepWithinBudget() {
    const TextureMemory& memory = cache().memory;
    while (!cache().unused.empty() && memory.living + memory.unused > cache().budget)
        dropUnused(std::ranges::min_element(cache().unused, {}, [](const auto& file) {
                       return file.second.order;
                   })->first);
}

// The path must not have an unused entry yet: overwriting it would lose a device name and leave
// its bytes counted. The new entry has the highest order, so it is the last to be dropped.
void keepUnused(const std::string& path, const Texture::Stored& stored) {
    cache().unused[path] = {stored, ++cache().order};
    cache().memory.unused += stored.bytes();
    keepWithinBudget();
}

Texture::Stored store(const Image& image) {
    return {device().makeTexture(image.width, image.height, image.pixels.data()), image.width, image.height};
}

// The main thread reads the pictures of all textures into this image, which keeps its memory.
Image& readingImage() {
    static auto* image = new Image;
    return *image;
}

std::optional<Texture::Stored> readAndStore(const std::string& path) {
    // The image is shared, so its pixels hold only until the next read and go to the device at
    // once.
    Image& image = readingImage();
    if (cache().unreadable.contains(path))
        return std::nullopt;
    if (readMultiplied(path, image))
        return store(image);
    cache().unreadable.insert(path);
    return std::nullopt;
}

float scaleOf(const std::string& path) {
    // try_emplace finds or adds the entry in one lookup, so the scale is worked out once for each
    // path until forgetTextures.
    const auto [known, isNew] = cache().pixelsPerPoint.try_emplace(path, 1.0f);
    if (isNew)
        known->second = pixelsPerPointOf(path);
    return known->second;
}

// Whether the file's texture is cached. Empties the cache first if `filesVersion` has changed.
bool isKnown(const std::string& path) {
    // exchange stores the new version and returns the old one, so a change empties the cache once
    // and not on each call.
    if (const int version = filesVersion(); std::exchange(cache().filesVersion, version) != version)
        forgetTextures();
    return cache().livingByFile.contains(path) || cache().unused.contains(path);
}

}  // namespace

std::size_t Texture::Stored::bytes() const {
    // The smaller copies add 1/4 + 1/16 + ..., about a third: 512 x 512 pixels in colour take
    // 1048576 bytes, with mipmaps 1398101. Starting with size_t keeps the product from overflowing
    // an int.
    const std::size_t own = std::size_t{isWhite ? 2u : 4u} * width * height;
    return hasMipmaps ? own + own / 3 : own;
}

// The other constructors delegate to this one, so each texture is registered and counted here. An
// entry in livingByFile for the same file is replaced.
Texture::Texture(const Stored& stored, std::string source) : m_stored(stored), m_source(std::move(source)) {
    if (!m_source.empty())
        m_pixelsPerPoint = scaleOf(m_source);
    cache().living.push_back(this);
    cache().memory.living += m_stored.bytes();
    if (!m_source.empty())
        cache().livingByFile[m_source] = this;
    keepWithinBudget();
}

// The comma operator multiplies the colours in place before store uploads them. The image is moved
// only afterwards, in the body, and serves reload.
Texture::Texture(Image image) : Texture((multiplyWithAlpha(image), store(image)), "") {
    m_kept = std::move(image);
}

Texture::Texture(Coverage coverage)
    : Texture({.name = device().makeWhiteTexture(coverage.width, coverage.height, coverage.pixels.data()),
               .width = coverage.width,
               .height = coverage.height,
               .isWhite = true},
              "") {
    m_keptWhite = std::move(coverage);
}

Texture::Texture(int width, int height, float pixelsPerPoint)
    : Texture({device().makeTexture(width, height, nullptr), width, height}, "") {
    // There is no file and no kept copy, so reload marks this texture as lost unless keep has
    // supplied pixels.
    m_pixelsPerPoint = pixelsPerPoint;
}

Texture::~Texture() {
    std::erase(cache().living, this);
    cache().memory.living -= m_stored.bytes();
    const auto known = cache().livingByFile.find(m_source);
    if (m_usesMipmaps)  // the file's next texture begins without mipmaps
        device().useMipmaps(m_stored.name, false);
    // After forgetTextures, the path may have no entry or belong to a newer texture. The pixels of
    // this one may then be outdated, so they are dropped and the other's entry stays.
    const bool isCurrent = known != cache().livingByFile.end() && known->second == this;
    if (isCurrent)
        cache().livingByFile.erase(known);
    if (isCurrent && !m_lost)
        keepUnused(m_source, m_stored);
    else
        device().dropTexture(m_stored.name);
}

// Makes a new device texture for the same object. The callers drop the old name first, since it is
// overwritten here.
void Texture::reload() {
    if (m_stored.isWhite) {
        m_stored.name = device().makeWhiteTexture(width(), height(), m_keptWhite.pixels.data());
        return;
    }
    Image& image = readingImage();
    // A file whose picture now has another size is not used, because width and height stay as they
    // are.
    const bool read = !m_source.empty() && device().isReal() && readMultiplied(m_source, image) &&
                      image.width == width() && image.height == height();
    // Neither the file nor a kept copy gave pixels. The destructor looks at this flag, so that a
    // later load doesn't get the empty texture.
    m_lost = !read && m_kept.pixels.empty();
    const std::uint8_t* const pixels = read ? image.pixels.data() : m_lost ? nullptr : m_kept.pixels.data();
    m_stored.name = device().makeTexture(width(), height(), pixels);
    // The new device texture has no mipmaps, which changes what bytes returns; hence the old size
    // is taken off before the flag changes and the new one added after it.
    cache().memory.living -= m_stored.bytes();
    m_stored.hasMipmaps = false;
    cache().memory.living += m_stored.bytes();
    // The flag has to be cleared first, or useMipmaps would return at once.
    if (std::exchange(m_usesMipmaps, false))
        useMipmaps();
}

void Texture::useMipmaps() const {
    if (m_usesMipmaps || m_source.empty())
        return;
    m_usesMipmaps = true;
    // Pixels from the unused entries may still have mipmaps from an earlier texture. They only
    // need to be switched on again.
    if (m_stored.hasMipmaps)
        return device().useMipmaps(m_stored.name, true);
    device().addMipmaps(m_stored.name);
    cache().memory.living -= m_stored.bytes();
    m_stored.hasMipmaps = true;
    cache().memory.living += m_stored.bytes();
}

void Texture::keep(Image image) {
    if (!report(image.width == width() && image.height == height(), "the size stays"))
        return;
    // reload takes its pixels from m_kept, so the image has to be in place before the call.
    m_kept = std::move(image);
    device().dropTexture(m_stored.name);
    reload();
}

void Texture::update(int x, int y, const Coverage& piece) {
    if (!report(m_stored.isWhite && x >= 0 && y >= 0 && x + piece.width <= width() &&
                    y + piece.height <= height(),
                "the piece fits"))
        return;
    // The kept copy gets the same rows as the device, so that reload restores them. In a texture
    // 100 wide, row 1 of a piece at x 5, y 2 starts at index 305.
    for (int row = 0; row < piece.height; ++row)
        std::copy_n(&piece.pixels[static_cast<std::size_t>(row) * piece.width], piece.width,
                    &m_keptWhite.pixels[static_cast<std::size_t>(y + row) * width() + x]);
    device().updateWhiteTexture(m_stored.name, x, y, piece.width, piece.height, piece.pixels.data());
}

Texture& Texture::white() {
    // The reference is never released, so the texture lives until the program ends.
    static const auto* texture = new Ref<Texture>(create<Texture>(Image{1, 1, {255, 255, 255, 255}}));
    return **texture;
}

Ref<Texture> loadTexture(std::string_view name) {
    const std::string path = fullPath(name);
    // isKnown has to come first: it empties the cache if the files have changed, and the lookups
    // below would otherwise find old pixels.
    if (isKnown(path))
        if (const auto living = cache().livingByFile.find(path); living != cache().livingByFile.end())
            return living->second;
    auto stored = takeUnused(path);
    if (!stored)
        stored = readAndStore(path);
    return stored ? create<Texture>(*stored, path) : nullptr;
}

void loadTextureAhead(std::string_view name) {
    const std::string path = fullPath(name);
    if (isKnown(path))
        return;
    readOnWorker(path, [path, version = filesVersion()](const Image& image) {
        // The files may have changed or the texture may have been loaded since the request.
        // Storing it then would keep old pixels or a second copy.
        if (version == filesVersion() && !isKnown(path))
            keepUnused(path, store(image));
    });
}

TextureMemory textureMemory() {
    return cache().memory;
}

void setTextureBudget(std::size_t bytes) {
    cache().budget = bytes;
    keepWithinBudget();
}

void forgetTextures() {
    // Textures in use stay in living, but loads no longer find them by file, and their pixels are
    // dropped when they are destroyed.
    dropAllUnused();
    cache().livingByFile.clear();
    cache().unreadable.clear();
    cache().pixelsPerPoint.clear();
}

// The Texture objects stay where they are and only get new device names, so references to them
// remain valid.
void reloadTextures() {
    // Drops all old names first, since a new context assigns the same ones again.
    dropAllUnused();
    for (const Texture* texture : cache().living)
        device().dropTexture(texture->name());
    for (Texture* texture : cache().living)
        texture->reload();
}

}  // namespace engine
