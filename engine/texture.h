// Pictures on the graphics device. Those from files are there once: whoever loads a file again gets the
// living texture. What nobody shows any more stays within a budget of memory, and the longest unused one goes
// first.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/geometry.h"
#include "engine/image.h"
#include "engine/object.h"

namespace engine {

// White that is more or less opaque, a byte for each pixel.
struct Coverage {
    int width = 0, height = 0;
    std::vector<std::uint8_t> pixels;
};

// On the device colours are multiplied with their alpha.
class Texture : public Object {
public:
    // What the device holds of it.
    struct Stored {
        std::uint32_t name = 0;
        int width = 0, height = 0;
        bool hasSmallCopies = false;
        bool isWhite = false;  // needs only half the memory
        std::size_t bytes() const;
    };

    explicit Texture(Image image);
    // To fill piece by piece.
    explicit Texture(Coverage coverage);
    // A transparent one to draw into.
    explicit Texture(int width, int height, float pixelsPerPoint = 1);
    // From a file: `loadTexture` makes them.
    Texture(const Stored& stored, std::string source);
    ~Texture() override;

    int width() const { return m_stored.width; }
    int height() const { return m_stored.height; }
    Size size() const { return {static_cast<float>(width()), static_cast<float>(height())}; }
    // More than 1 for pictures taken at the window's resolution.
    float pixelsPerPoint() const { return m_pixelsPerPoint; }
    std::uint32_t name() const { return m_stored.name; }
    // Other pixels for a whole one (colours already multiplied), which outlive the drawing context.
    void keep(Image image);
    // Replaces a rectangle of one that was made of coverage.
    void update(int x, int y, const Coverage& piece);
    // What was drawn into it went with the drawing context.
    bool isLost() const { return m_lost; }
    // For pictures from files that are drawn much smaller than they are.
    void keepSmooth() const;

    // One white pixel.
    static Texture& white();

private:
    friend void reloadTextures();
    void reload();
    mutable Stored m_stored;
    float m_pixelsPerPoint = 1;
    mutable bool m_smooth = false;
    bool m_lost = false;
    std::string m_source;
    // Of textures that have no file to come back from.
    Image m_kept;
    Coverage m_keptWhite;
};

// Null, with one log line, when the file is missing or no picture.
Ref<Texture> loadTexture(std::string_view name);
// Has the picture read by a worker, so that it is there when it is wanted. One comes to the device a frame.
void loadTextureAhead(std::string_view name);

struct TextureMemory {
    std::size_t living = 0, unused = 0;  // bytes on the device
};
TextureMemory textureMemory();
// How much both may take together. Living textures stay whatever they take.
void setTextureBudget(std::size_t bytes);
// Drops what is unused and reads files anew from now on. Living sprites keep drawing.
void forgetTextures();
// Puts all living textures on a new device or drawing context, each from its source.
void reloadTextures();

}  // namespace engine
