// Sheets of small pictures, found by name, and animations made of them.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/geometry.h"
#include "engine/object.h"
#include "engine/texture.h"

namespace engine {

// A picture that is a rectangle of a sheet's texture, its transparent border cut off. It knows where the
// texture comes from and keeps none: whoever shows the frame does.
class Frame : public Object {
public:
    Frame(std::string picture, Rect pixels, Point offset, Size fullSize)
        : picture(std::move(picture)), pixels(pixels), offset(offset), fullSize(fullSize) {}
    Ref<Texture> texture() const;  // null when its file cannot be read
    const std::string picture;     // the path of the sheet's
    const Rect pixels;             // from the texture's upper left corner
    const Point offset;            // of the cut picture's centre from the full picture's, y up
    const Size fullSize;

private:
    mutable Weak<Texture> m_texture;
};

// Makes the frames of "NAME.plist" known; its picture comes when the first one is shown. Again is cheap, but
// a changed file counts.
bool loadSheet(std::string_view file);
// The same, and a worker reads the picture meanwhile.
void loadSheetAhead(std::string_view file);
// Null, quietly, when no loaded sheet has it.
Frame* frameByName(std::string_view name);
void forgetFrames();

// Frames shown one after another.
class Animation : public Object {
public:
    Animation(std::vector<Ref<Frame>> frames, float delay) : frames(std::move(frames)), delay(delay) {}
    const std::vector<Ref<Frame>> frames;
    const float delay;  // seconds a frame
    float length() const { return delay * static_cast<float>(frames.size()); }
};

// The frames `pattern` gives for 1, 2, ... up to the first gap ("%s%04d.png" with its name filled in).
std::vector<Ref<Frame>> framesInSequence(std::string_view name, std::string_view pattern = "%s%04d.png");

// Its pictures stay loaded.
void keepAnimation(const std::string& name, Ref<Animation> animation);
void forgetAnimations();

}  // namespace engine
