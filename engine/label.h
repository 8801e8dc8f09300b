// Texts on screen: `TextLabel` uses the system's fonts, `BitmapLabel` the few characters of a bitmap font.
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
// What happens to a text that is too large for its box: `none` crops it, `shrink` draws it smaller,
// `ellipsis` ends it with "...". So does `shrink` if the text would become too small to read.
enum class Fit { none, shrink, ellipsis };

struct TextLine;

// The base of `TextLabel` and `BitmapLabel`: a layout may fill a member of this type with either.
class Label : public Node {
public:
    virtual const std::string& text() const = 0;
    virtual void setText(std::string text) = 0;
    bool takesColour() const override { return true; }
    std::size_t look() const override { return std::hash<std::string>()(text()); }
};

// The content size is up to date right after any change.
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
    // (0, 0): as large as the text; (w, 0): wrapped at w, as high as needed; (w, h): wrapped and cropped.
    Size box() const { return m_box; }
    void setBox(Size box);
    // With `shrink` or `ellipsis`, (w, 0) doesn't wrap but keeps within w. `shrink` breaks words last.
    Fit fit() const { return m_fit; }
    void setFit(Fit fit);
    // The font size in use, and whether an ellipsis replaces some of the text.
    float shownSize() const;
    bool isCut() const;
    void setAlignment(HorizontalAlignment horizontal, VerticalAlignment vertical);
    // An outline around the characters, in points; 0 for none.
    void setOutline(Color color, float width);
    // Copies font, font size and outline.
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
    mutable std::string m_cutText;               // the shown text, if an ellipsis shortens it; else empty
    mutable float m_shownSize = 0, m_scale = 0;  // `m_scale`: the window's pixels per point
    mutable std::vector<Piece> m_pieces;         // outlines first
    mutable std::size_t m_outlines = 0;          // how many of the pieces are outlines
};

class BitmapFont;

class BitmapLabel : public Label {
public:
    BitmapLabel();
    // `width` > 0 wraps, at blanks only. Null if the font can't be read.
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
