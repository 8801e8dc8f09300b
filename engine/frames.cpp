// Loads sheets, finds frames by name and plays animations.
#include "engine/frames.h"

#include <algorithm>
#include <map>
#include <unordered_map>
#include <utility>

#include "engine/action.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/property_list.h"
#include "engine/sprite.h"

namespace engine {
namespace {

// Reads sheets, which name areas of a picture, into a cache for the whole process and plays these
// frames. `loadSheet` must come first: it fills one map for all sheets, in which `frameByName` and
// `framesInSequence` only search. Textures are loaded when `Frame::texture` first needs them,
// unless `loadSheetAhead` asked earlier. `animate` makes the action that shows an animation's
// frames on a sprite.
struct Sheet {
    std::string picture;
    int filesVersion = 0;  // `filesVersion()` when the sheet was read
    bool isValid = false;
};
struct FrameCache {
    std::map<std::string, Ref<Frame>, std::less<>> frames;
    std::unordered_map<std::string, Sheet> sheets;
};
FrameCache& cache() {
    static auto* instance = new FrameCache;
    return *instance;
}

// Shows an animation's frames on a sprite, which keeps the last frame.
class Animate : public TimedAction {
public:
    explicit Animate(Ref<Animation> animation)
        : TimedAction(animation->length()), m_animation(std::move(animation)) {}
    Ref<Action> copy() const override { return create<Animate>(m_animation); }
    // Forgets the frame shown last, so that a repeated run sets its first frame again.
    void begin(Node&) override { m_shown = -1; }
    void progress(Node& node, float part) override {
        auto* sprite = dynamic_cast<Sprite*>(&node);
        const int count = static_cast<int>(m_animation->frames.size());
        // With 4 frames, part 0.5 gives frame 2 and part 1 gives 4, cut to 3. The small addition
        // keeps rounding errors from choosing the frame before. Without frames the result is -1
        // and nothing is set.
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

Ref<Texture> Frame::texture() const {
    if (Texture* known = m_texture)
        return known;
    const Ref<Texture> texture = loadTexture(picture);
    m_texture = texture;
    return texture;
}

bool loadSheet(std::string_view file) {
    Sheet& sheet = cache().sheets[std::string(file)];
    const int version = filesVersion();
    if (std::exchange(sheet.filesVersion, version) == version)
        return sheet.isValid;  // a damaged sheet isn't read and logged again
    sheet.isValid = false;
    const std::string path = fullPath(file);
    const auto list = readPropertyList(path);
    if (!list)
        return false;
    // The picture's path is relative to the sheet's folder. Without a slash, `npos + 1` wraps to 0
    // and the prefix is empty.
    const std::string picture =
        path.substr(0, path.find_last_of('/') + 1) + (*list)["texture"]["file"].text();
    const auto size = pictureSize(picture);
    if (!size) {
        logError("sheet %s: its picture %s cannot be read", file, picture);
        return false;
    }
    // This waits until list and picture have been read, so after a failed reading the old frames
    // can still be found.
    if (!sheet.picture.empty())  // the sheet may have fewer frames than before
        std::erase_if(cache().frames,
                      [&](const auto& known) { return known.second->picture == sheet.picture; });
    const Rect whole(Point{}, *size);
    int outside = 0;
    for (const auto& [name, frame] : (*list)["frames"].members()) {
        const Rect pixels(frame["x"].number(), frame["y"].number(), frame["width"].number(),
                          frame["height"].number());
        if (pixels.width <= 0 || pixels.height <= 0 || pixels.intersection(whole) != pixels) {
            ++outside;
            continue;
        }
        cache().frames[name] = create<Frame>(
            picture, pixels, Point{frame["offsetX"].number(), frame["offsetY"].number()},
            Size{frame["fullWidth"].number(pixels.width), frame["fullHeight"].number(pixels.height)});
    }
    if (outside > 0)
        logError("sheet %s: %d frames lie outside its picture", file, outside);
    sheet.picture = picture;
    return sheet.isValid = true;
}

void loadSheetAhead(std::string_view file) {
    if (loadSheet(file))
        loadTextureAhead(cache().sheets[std::string(file)].picture);
}

// The cache owns the frame; hold a `Ref` to keep it beyond `forgetFrames` or the next reading of
// its sheet.
Frame* frameByName(std::string_view name) {
    const auto frame = cache().frames.find(name);
    return frame == cache().frames.end() ? nullptr : frame->second.get();
}

void forgetFrames() {
    // The sheets must go with the frames, or `loadSheet` would return true for an unchanged
    // version and bring no frames back.
    cache().frames.clear();
    cache().sheets.clear();
}

std::vector<Ref<Frame>> framesInSequence(std::string_view name, std::string_view pattern) {
    std::vector<Ref<Frame>> frames;
    // Counts from 1 and stops at the first missing name: with frames 1, 2 and 4 it returns two. A
    // pattern without the number gives the same text twice, which ends the loop after one frame.
    for (std::string last, next; (next = formatText(pattern, name, frames.size() + 1)) != last; last = next) {
        Frame* frame = frameByName(next);
        if (!frame)
            break;
        frames.push_back(frame);
    }
    return frames;
}

Ref<Action> animate(Ref<Animation> animation) {
    if (!report(animation != nullptr, "animation != nullptr"))
        return delay(0);
    return create<Animate>(std::move(animation));
}

}  // namespace engine
