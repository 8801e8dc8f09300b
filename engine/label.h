// Texts on screen: with any character from the system's fonts, or with a few drawn ones from a bitmap font.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/canvas.h"
#include "engine/node.h"

namespace engine {

enum class HorizontalAlignment { left, centre, right };
enum class VerticalAlignment { top, centre, bottom };
// What a text does that is too long for its box: run on (or be cut at the box's edges), get smaller, or end
// with an ellipsis. One that got as small as can be read ends with an ellipsis too.
enum class Fit { none, shrink, ellipsis };

struct TextLine;

// What both kinds share: members told only as "label" bind to it.
class Label : public Node {
public:
    virtual const std::string& text() const = 0;
    virtual void setText(std::string text) = 0;
    bool takesColour() const override { return true; }
    std::size_t look() const override { return std::hash<std::string>()(text()); }
};

// The content size is right inside the same call after any change.
class TextLabel : public Label {
public:
    TextLabel();
    static Ref<TextLabel> make(std::string text, std::string fontName, float fontSize, Size box = {},
                               HorizontalAlignment horizontal = HorizontalAlignment::left,
                               VerticalAlignment vertical = VerticalAlignment::top);

    const std::string& text() const override { return m_text; }
    void setText(std::string text) override;
    const std::string& fontName() const { return m_fontName; }
    void setFontName(std::string name);
    float fontSize() const { return m_fontSize; }
    void setFontSize(float size);
    // (0, 0): the text's own size; (w, 0): wrapped at w and as high as needed; (w, h): cut at its edges.
    Size box() const { return m_box; }
    void setBox(Size box);
    // With a fit, (w, 0) is one line, as wide as its text and at most w; in (w, h) every word stays whole.
    Fit fit() const { return m_fit; }
    void setFit(Fit fit);
    // The font size it is drawn with, and whether an ellipsis stands for some of the text.
    float shownSize() const;
    bool isCut() const;
    void setAlignment(HorizontalAlignment horizontal, VerticalAlignment vertical);
    // A rim around the characters, in points; 0 for none.
    void setOutline(Color color, float width);
    // Font, size and outline of another one.
    void takeStyle(const TextLabel& other);

    void setColor(Color color) override;
    void setOpacity(int opacity) override;
    Size contentSize() const override;
    void draw(Canvas& canvas) override;

private:
    struct Piece {
        Ref<Texture> page;
        std::vector<Quad> quads;
    };
    void changed();
    void layOut() const;
    void colourPieces() const;
    float fitLines(std::vector<TextLine>& lines) const;
    void endWithEllipsis(float size, std::size_t room, std::vector<TextLine>& lines) const;
    void breakAt(float size, std::string_view text, std::vector<TextLine>& lines) const;

    std::string m_text, m_fontName = "Arial";
    float m_fontSize = 20;
    Size m_box;
    Fit m_fit = Fit::none;
    HorizontalAlignment m_horizontal = HorizontalAlignment::left;
    VerticalAlignment m_vertical = VerticalAlignment::top;
    Color m_outlineColor{0x1d, 0x0f, 0x07};
    float m_outline = 0;
    mutable bool m_laidOut = false, m_coloured = false;
    Point m_lastPlace = SharpAtRest::kNowhere;
    mutable Size m_size;
    mutable std::string m_cutText;               // what is shown in place of a text that was cut
    mutable float m_shownSize = 0, m_scale = 0;  // the latter the window's
    mutable std::vector<Piece> m_pieces;         // outlines first
    mutable std::size_t m_outlines = 0;          // how many of them
};

class BitmapFont;

class BitmapLabel : public Label {
public:
    BitmapLabel();
    // `width` > 0 wraps, at blanks only. Null when the font cannot be had.
    static Ref<BitmapLabel> make(std::string text, std::string_view fontFile, float width = 0,
                                 HorizontalAlignment alignment = HorizontalAlignment::left);

    const std::string& text() const override { return m_text; }
    void setText(std::string text) override;
    bool setFont(std::string_view fontFile);
    void setLineWidth(float width);
    void setAlignment(HorizontalAlignment alignment);
    void draw(Canvas& canvas) override;

private:
    void layOut();
    std::string m_text;
    Ref<BitmapFont> m_font;
    Ref<Texture> m_texture;
    float m_width = 0;
    HorizontalAlignment m_alignment = HorizontalAlignment::left;
    std::vector<Quad> m_quads;
};

}  // namespace engine
