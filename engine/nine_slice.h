// A picture whose corners keep their size while its middle stretches: panels, buttons, bars.
//
// Can be used as a sprite. The corners also keep their shape when the node is scaled in one direction only,
// as progress bars are.
#pragma once

#include <string_view>

#include "engine/sprite.h"

namespace engine {

class NineSlice : public Sprite {
public:
    // `caps` is the part that stretches, in points from the upper left corner. If `caps` is empty, the list
    // "kit.xml" names this part; of pictures that aren't listed, the central third stretches. `source` is the
    // part of the picture to use; empty: all. Null if the picture can't be read.
    static Ref<NineSlice> fromFile(std::string_view file, const Rect& caps = {}, const Rect& source = {});

    // Keeps the content size, if one was set.
    bool setFile(std::string_view file) override { return setFile(file, {}); }
    bool setFile(std::string_view file, const Rect& caps, const Rect& source = {});
    // False if neither `caps` nor "kit.xml" tells which part stretches, as for round signs.
    bool mayStretch() const { return m_mayStretch; }

    // The same as the content size. If the corners don't fit into it, they shrink.
    Size preferredSize() const { return contentSize(); }
    void setPreferredSize(Size size) { setContentSize(size); }
    Size originalSize() const;  // the picture's own size, in points

    void draw(Canvas& canvas) override;

protected:
    void showPicture(Texture* texture, const Rect& pixels, Point offset, Size full) override;

private:
    void setCaps(const Rect& caps);
    Rect m_caps;
    bool m_mayStretch = false;
};

}  // namespace engine
