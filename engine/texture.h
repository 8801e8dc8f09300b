// Pictures on the graphics device. While a file's texture is in use, loading the file again returns the same
// texture, unless `filesVersion` has changed. Unused textures stay cached within a budget of memory. Beyond
// it, the textures that have been unused for longest are dropped first.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/geometry.h"
#include "engine/image.h"
#include "engine/object.h"

namespace engine {

// White pixels, given by one byte of alpha each.
struct Coverage {
    int width = 0, height = 0;
    std::vector<std::uint8_t> pixels;
};

// On the device, colours are multiplied with alpha.
class Texture : public Object {
public:
    // What the device stores.
    struct Stored {
        std::uint32_t name = 0;
        int width = 0, height = 0;
        bool hasMipmaps = false;
        bool isWhite = false;  // needs only half the memory
        std::size_t bytes() const;
    };

    explicit Texture(Image image);
    // Can be filled piece by piece with `update`.
    explicit Texture(Coverage coverage);
    // Transparent, to be drawn into.
    explicit Texture(int width, int height, float pixelsPerPoint = 1);
    // For `loadTexture`: takes over pixels that are on the device already. `source` is their file.
    Texture(const Stored& stored, std::string source);
    ~Texture() override;

    int width() const { return m_stored.width; }
    int height() const { return m_stored.height; }
    Size size() const { return {static_cast<float>(width()), static_cast<float>(height())}; }
    // More than 1 if the texture has more pixels than the layouts have points.
    float pixelsPerPoint() const { return m_pixelsPerPoint; }
    std::uint32_t name() const { return m_stored.name; }
    // Replaces all pixels (colours already multiplied) and keeps them in case the drawing context is lost.
    void keep(Image image);
    // Replaces a rectangle of a texture that was made from `Coverage`.
    void update(int x, int y, const Coverage& piece);
    // Whether the pixels were lost with the drawing context. For textures drawn into, `keep` prevents this.
    bool isLost() const { return m_lost; }
    // Adds mipmaps, for pictures that are drawn much smaller than they are. Only for textures of files.
    void useMipmaps() const;

    // One white pixel.
    static Texture& white();

private:
    friend void reloadTextures();
    void reload();
    mutable Stored m_stored;
    float m_pixelsPerPoint = 1;
    mutable bool m_usesMipmaps = false;
    bool m_lost = false;
    std::string m_source;
    // The pixels of a texture without a file, in case the drawing context is lost.
    Image m_kept;
    Coverage m_keptWhite;
};

// Null if the file is missing or no picture, which is logged once.
Ref<Texture> loadTexture(std::string_view name);
// Lets a worker thread read the picture ahead. Puts one picture a frame on the device.
void loadTextureAhead(std::string_view name);

struct TextureMemory {
    std::size_t living = 0, unused = 0;  // bytes on the device
};
TextureMemory textureMemory();
// Limits the memory of all textures. Textures in use are never dropped.
void setTextureBudget(std::size_t bytes);
// Drops all unused textures. The next load of a file reads the file again. Sprites keep their textures.
void forgetTextures();
// Puts all textures in use on a new device or drawing context.
void reloadTextures();

}  // namespace engine
