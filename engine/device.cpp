// The null device, and the device in use.
#include "engine/device.h"

#include "engine/shader.h"

namespace engine {
namespace {

// Holds the one device that the engine draws with. It starts with a device that only hands out
// names, so textures and programs can be made without a display. After a change or a lost context,
// the device must be ready before programs and textures are loaded again.
class NullDevice : public Device {
public:
    // Starts at 1, since 0 stands for the window or the engine's own program.
    std::uint32_t makeTexture(int, int, const std::uint8_t*) override { return ++m_last; }
    std::uint32_t makeWhiteTexture(int, int, const std::uint8_t*) override { return ++m_last; }
    void updateWhiteTexture(std::uint32_t, int, int, int, int, const std::uint8_t*) override {}
    void dropTexture(std::uint32_t) override {}
    void addMipmaps(std::uint32_t) override {}
    void useMipmaps(std::uint32_t, bool) override {}
    void clear() override {}
    void draw(const Batch&) override {}
    Image readPixels(int width, int height) override {
        return {width, height, std::vector<std::uint8_t>(static_cast<std::size_t>(width) * height * 4)};
    }
    std::uint32_t makeProgram(const std::string&) override { return ++m_last; }
    void dropProgram(std::uint32_t) override {}
    void rebuild() override {}
    bool isReal() const override { return false; }

private:
    void useTarget(const Target&) override {}
    void useClip(const Target::Clip&) override {}
    std::uint32_t m_last = 0;
};

std::unique_ptr<Device>& inUse() {
    // Not freed, so that static objects can still use it at exit.
    static auto* device = new std::unique_ptr<Device>(std::make_unique<NullDevice>());
    return *device;
}

}  // namespace

Device& device() {
    return *inUse();
}

void setDevice(std::unique_ptr<Device> device) {
    // Null brings the null device back.
    inUse() = device ? std::move(device) : std::make_unique<NullDevice>();
    reloadPrograms();
    reloadTextures();
}

void recoverDrawing() {
    device().rebuild();
    reloadPrograms();
    reloadTextures();
}

}  // namespace engine
