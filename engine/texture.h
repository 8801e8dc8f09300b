// Pictures on the graphics device, one a file, and what their files tell about them.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/geometry.h"
#include "engine/object.h"

namespace engine {

// The pixels of a picture: 8-bit red, green, blue, alpha, top row first.
struct Image {
    int width = 0, height = 0;
    std::vector<std::uint8_t> pixels;
};
std::optional<Image> readImage(std::string_view name);
// Between colours as files have them and colours multiplied with their alpha.
void multiplyWithAlpha(Image& image);
void divideByAlpha(Image& image);
bool writeImage(const Image& image, const std::string& path);

// On the device colours are multiplied with their alpha.
class Texture : public Object {
public:
    Texture(Image image, std::string source);
    // A transparent one to draw into or to fill piece by piece.
    explicit Texture(int width, int height, float pixelsPerPoint = 1);
    ~Texture() override;

    int width() const { return m_width; }
    int height() const { return m_height; }
    Size size() const { return {static_cast<float>(m_width), static_cast<float>(m_height)}; }
    // More than 1 for pictures taken at the window's resolution.
    float pixelsPerPoint() const { return m_pixelsPerPoint; }
    const std::string& source() const { return m_source; }
    std::uint32_t name() const { return m_name; }
    // Replaces a rectangle of pixels (colours already multiplied).
    void update(int x, int y, const Image& image);
    // What was drawn into it went with the drawing context.
    bool isLost() const { return m_lost; }
    // For pictures from files that are drawn much smaller than they are.
    void keepSmooth() const;

    // One white pixel.
    static Texture& white();

private:
    friend void reloadTextures();
    void upload(const Image& image);
    void reload();
    int m_width = 0, m_height = 0;
    float m_pixelsPerPoint = 1;
    std::uint32_t m_name = 0;
    mutable bool m_smooth = false;
    bool m_lost = false;
    std::string m_source;
    Image m_kept;  // of textures that have no file to come back from
};

// Null, with one log line, when the file is missing or no picture.
Ref<Texture> loadTexture(std::string_view name);
// The size of a picture in points, known without the device; it survives `forgetTextures`.
std::optional<Size> pictureSize(std::string_view name);
// Drops the cache's references only: living sprites keep drawing.
void forgetTextures();
// Puts all living textures on a new device or drawing context, each from its source.
void reloadTextures();

}  // namespace engine
