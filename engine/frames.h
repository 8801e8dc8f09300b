// Sheets of small pictures, found by name, and animations made of them.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/geometry.h"
#include "engine/object.h"
#include "engine/texture.h"

namespace engine {

// One picture of a sheet, without the picture's transparent border. Doesn't keep the sheet's texture loaded:
// the sprites that show the frame do.
class Frame : public Object {
public:
    Frame(std::string picture, Rect pixels, Point offset, Size fullSize)
        : picture(std::move(picture)), pixels(pixels), offset(offset), fullSize(fullSize) {}
    Ref<Texture> texture() const;  // null if the sheet's picture cannot be read
    const std::string picture;     // the path of the sheet's picture
    const Rect pixels;             // from the texture's upper left corner
    const Point offset;            // from the full picture's centre to the centre of `pixels`, y up
    const Size fullSize;

private:
    mutable Weak<Texture> m_texture;
};

// Makes the frames of "NAME.plist" known, but doesn't read their texture yet. Returns false if the sheet
// can't be used. Reads the same sheet again only after a change of `filesVersion` or after `forgetFrames`.
bool loadSheet(std::string_view file);
// Loads a sheet, and begins to read its texture on a worker thread.
void loadSheetAhead(std::string_view file);
// Null, without a log line, if no loaded sheet has the frame.
Frame* frameByName(std::string_view name);
void forgetFrames();

// Frames shown one after another, each for `delay` seconds.
class Animation : public Object {
public:
    Animation(std::vector<Ref<Frame>> frames, float delay) : frames(std::move(frames)), delay(delay) {}
    const std::vector<Ref<Frame>> frames;
    const float delay;
    float length() const { return delay * static_cast<float>(frames.size()); }
};

// The frames numbered 1, 2, ... up to the first gap. `pattern` makes a frame's name of `name` and the number.
std::vector<Ref<Frame>> framesInSequence(std::string_view name, std::string_view pattern = "%s%04d.png");

}  // namespace engine
