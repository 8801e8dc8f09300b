// The graphics device: OpenGL ES 2, or one that draws nothing, for tests and machines without a display.
#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/canvas.h"

namespace engine {

// The window or texture to draw on. The clip is in pixels from the target's lower left corner.
struct Target {
    std::uint32_t texture = 0;  // 0: the window
    int width = 0, height = 0;
    struct Clip {
        int x = 0, y = 0, width = -1, height = -1;  // a negative width: no clip
    } clip;
};

// Quads that are drawn in one call.
struct Batch {
    const Vertex* vertices = nullptr;  // four for each quad, in design points; `z`: see `Vertex`
    std::size_t quads = 0;
    const std::uint32_t* textures = nullptr;
    int textureCount = 0;
    bool tinted = true;  // some vertex is additive or not white
    bool grey = false;
    Transform toTarget;
    std::uint32_t program = 0;  // 0: the engine's own
};

class Device {
public:
    virtual ~Device() = default;
    // Without `pixels` the texture is transparent.
    virtual std::uint32_t makeTexture(int width, int height, const std::uint8_t* pixels) = 0;
    // Makes a white texture from one byte of alpha for each pixel.
    virtual std::uint32_t makeWhiteTexture(int width, int height, const std::uint8_t* coverage) = 0;
    virtual void updateWhiteTexture(std::uint32_t name, int x, int y, int width, int height,
                                    const std::uint8_t* coverage) = 0;
    virtual void dropTexture(std::uint32_t name) = 0;
    // Makes mipmaps if the device can, so that the texture stays smooth when it is drawn small.
    virtual void addMipmaps(std::uint32_t name) = 0;
    virtual void useMipmaps(std::uint32_t name, bool used) = 0;

    const Target& target() const { return m_target; }
    void setTarget(const Target& target) {
        m_target = target;
        useTarget(target);
    }
    void setClip(const Target::Clip& clip) {
        m_target.clip = clip;
        useClip(clip);
    }
    virtual void clear() = 0;
    virtual void draw(const Batch& batch) = 0;
    virtual Image readPixels(int width, int height) = 0;

    // Returns 0, and logs the reason, if the program can't be built.
    virtual std::uint32_t makeProgram(const std::string& fragmentSource) = 0;
    virtual void dropProgram(std::uint32_t program) = 0;

    // Restores the device's own state after the drawing context was lost.
    virtual void rebuild() = 0;
    virtual bool isReal() const { return true; }

protected:
    virtual void useTarget(const Target& target) = 0;
    virtual void useClip(const Target::Clip& clip) = 0;

private:
    Target m_target;
};

// The device in use. Draws nothing until `setDevice`, which moves all textures and programs to `device`.
Device& device();
void setDevice(std::unique_ptr<Device> device);
std::unique_ptr<Device> makeGlDevice();

// Restores drawing state, programs and textures after the drawing context was lost.
void recoverDrawing();

}  // namespace engine
