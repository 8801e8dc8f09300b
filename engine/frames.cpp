// Sheets, frames and animations by name.
#include "engine/frames.h"

#include <algorithm>
#include <map>
#include <unordered_map>

#include "engine/action.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/property_list.h"
#include "engine/sprite.h"

namespace engine {
namespace {

struct FrameCache {
    std::map<std::string, Ref<Frame>, std::less<>> frames;
    std::unordered_map<std::string, std::string> sheets;  // name to the path it was loaded from
    std::unordered_map<std::string, Ref<Animation>> animations;
};
FrameCache& cache() {
    static auto* instance = new FrameCache;
    return *instance;
}

// Plays an animation's frames on a sprite and leaves the last one standing.
class Animate : public TimedAction {
public:
    explicit Animate(Ref<Animation> animation)
        : TimedAction(animation->length()), m_animation(std::move(animation)) {}
    Ref<Action> copy() const override { return create<Animate>(m_animation); }
    void begin(Node&) override { m_shown = -1; }
    void progress(Node& node, float part) override {
        auto* sprite = dynamic_cast<Sprite*>(&node);
        const int count = static_cast<int>(m_animation->frames.size());
        const int frame = std::min(static_cast<int>(part * static_cast<float>(count) + 1e-4f), count - 1);
        if (sprite && frame >= 0 && frame != m_shown)
            sprite->setFrame(m_animation->frames[frame]);
        m_shown = frame;
    }

private:
    Ref<Animation> m_animation;
    int m_shown = -1;
};

}  // namespace

bool loadSheet(std::string_view file) {
    const std::string path = fullPath(file);
    auto& loadedFrom = cache().sheets[std::string(file)];
    if (loadedFrom == path)
        return true;
    const auto sheet = readPropertyList(file);
    if (!sheet)
        return false;
    const std::string picture = (*sheet)["texture"]["file"].text();
    const std::string beside = path.substr(0, path.find_last_of('/') + 1) + picture;
    const Ref<Texture> texture = loadTexture(picture.empty() ? path : beside);
    if (!texture)
        return false;
    const Rect whole(Point{}, texture->size());
    int outside = 0;
    for (const auto& [name, frame] : (*sheet)["frames"].members()) {
        const Rect pixels(frame["x"].number(), frame["y"].number(), frame["width"].number(),
                          frame["height"].number());
        if (pixels.width <= 0 || pixels.height <= 0 || pixels.intersection(whole) != pixels) {
            ++outside;
            continue;
        }
        cache().frames[name] = create<Frame>(
            texture, pixels, Point{frame["offsetX"].number(), frame["offsetY"].number()},
            Size{frame["fullWidth"].number(pixels.width), frame["fullHeight"].number(pixels.height)});
    }
    if (outside > 0)
        logError("sheet %s: %d frames lie outside its picture", file, outside);
    loadedFrom = path;
    return true;
}

Frame* frameByName(std::string_view name) {
    const auto frame = cache().frames.find(name);
    return frame == cache().frames.end() ? nullptr : frame->second.get();
}

void forgetFrames() {
    cache().frames.clear();
    cache().sheets.clear();
}

std::vector<Ref<Frame>> framesInSequence(std::string_view name, std::string_view pattern) {
    std::vector<Ref<Frame>> frames;
    for (std::string last, next; (next = formatText(pattern, name, frames.size() + 1)) != last; last = next) {
        Frame* frame = frameByName(next);
        if (!frame)
            break;
        frames.push_back(frame);
    }
    return frames;
}

void keepAnimation(const std::string& name, Ref<Animation> animation) {
    cache().animations[name] = std::move(animation);
}

Animation* animationByName(const std::string& name) {
    const auto animation = cache().animations.find(name);
    return animation == cache().animations.end() ? nullptr : animation->second.get();
}

void forgetAnimations() {
    cache().animations.clear();
}

Ref<Action> animate(Ref<Animation> animation) {
    if (!report(animation != nullptr, "animation != nullptr"))
        return delay(0);
    return create<Animate>(std::move(animation));
}

Ref<Action> flipX(bool flipped) {
    return callWithNode([flipped](Node* node) {
        if (auto* sprite = dynamic_cast<Sprite*>(node))
            sprite->setFlippedX(flipped);
    });
}

Ref<Action> flipY(bool flipped) {
    return callWithNode([flipped](Node* node) {
        if (auto* sprite = dynamic_cast<Sprite*>(node))
            sprite->setFlippedY(flipped);
    });
}

}  // namespace engine
