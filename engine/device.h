// The graphics device: OpenGL ES 2, or one that only counts, for tests and machines without a display.
#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/canvas.h"

namespace engine {

class Device {
public:
    virtual ~Device() = default;
    virtual std::uint32_t makeTexture(int width, int height, const std::uint8_t* pixels) = 0;
    virtual void updateTexture(std::uint32_t name, int x, int y, int width, int height,
                               const std::uint8_t* pixels) = 0;
    virtual void dropTexture(std::uint32_t name) = 0;

    // Draws into a texture until the next call; 0 means the window.
    virtual void setTarget(std::uint32_t texture, int width, int height) = 0;
    virtual void clear() = 0;
    // Quads of four vertices each, whose `z` chooses among the textures. Positions are in design points.
    virtual void draw(const Vertex* vertices, std::size_t quads, const std::uint32_t* textures, int count,
                      Blend blend, const Transform& toTarget, std::uint32_t program) = 0;
    // In pixels of the target from its lower left corner; a negative width switches clipping off.
    virtual void setClip(int x, int y, int width, int height) = 0;
    virtual Image readPixels(int width, int height) = 0;

    // 0, with the compiler's words in the log, when it cannot be built.
    virtual std::uint32_t makeProgram(const std::string& fragmentSource) = 0;
    virtual void dropProgram(std::uint32_t program) = 0;
    virtual bool isReal() const { return true; }
};

// The null device until a window sets a real one. Textures made before are put on the new one.
Device& device();
void setDevice(std::unique_ptr<Device> device);
std::unique_ptr<Device> makeGlDevice();

}  // namespace engine
