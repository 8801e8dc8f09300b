// A picture whose corners keep their size while its middle stretches: panels, buttons, bars.
#pragma once

#include <string_view>

#include "engine/canvas.h"
#include "engine/node.h"

namespace engine {

class NineSlice : public Node {
public:
    NineSlice();
    // `caps` is the part that stretches, in pixels from the upper left corner; without it the middle third
    // is. `source` is the part of the file to use. Null when the picture cannot be had.
    static Ref<NineSlice> fromFile(std::string_view file, const Rect& caps = {}, const Rect& source = {});
    static Ref<NineSlice> fromFrame(std::string_view frameName, const Rect& caps = {});

    bool setFile(std::string_view file, const Rect& caps = {}, const Rect& source = {});
    bool setFrame(std::string_view frameName, const Rect& caps = {});

    // The same as the content size. It may be smaller than the caps, which then shrink.
    Size preferredSize() const { return contentSize(); }
    void setPreferredSize(Size size) { setContentSize(size); }
    Size originalSize() const { return m_source.size(); }

    bool takesColour() const override { return true; }
    void draw(Canvas& canvas) override;

private:
    void setPicture(Texture* texture, const Rect& source, const Rect& caps);
    Ref<Texture> m_texture;
    Rect m_source, m_caps;
    Point m_lastPlace = SharpAtRest::kNowhere;
};

}  // namespace engine
