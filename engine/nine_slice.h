// A picture whose corners keep their size while its middle stretches: panels, buttons, bars.
//
// It can stand wherever a sprite is expected. Scaled in one direction only, as bars are, it keeps its corners
// too.
#pragma once

#include <string_view>

#include "engine/sprite.h"

namespace engine {

class NineSlice : public Sprite {
public:
    // `caps` is the part that stretches, in pixels from the upper left corner; without it the kit's list
    // tells it, else it is the middle third. `source` is the part of the file to use. Null when the picture
    // cannot be had.
    static Ref<NineSlice> fromFile(std::string_view file, const Rect& caps = {}, const Rect& source = {});

    // A new picture is fitted into the size that was set.
    bool setFile(std::string_view file) override { return setFile(file, {}); }
    bool setFile(std::string_view file, const Rect& caps, const Rect& source = {});
    // False for pictures that nobody said how to stretch: round signs, items, heads.
    bool mayStretch() const { return m_mayStretch; }

    // The same as the content size. It may be smaller than the caps, which then shrink.
    Size preferredSize() const { return contentSize(); }
    void setPreferredSize(Size size) { setContentSize(size); }
    Size originalSize() const;  // the picture's own, in points

    void draw(Canvas& canvas) override;

protected:
    void showPicture(Texture* texture, const Rect& pixels, Point offset, Size full) override;

private:
    void setCaps(const Rect& caps);
    Rect m_caps;
    bool m_mayStretch = false;
};

}  // namespace engine
