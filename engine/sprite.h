// A node that shows a picture. Another picture can replace it; place, children, colour and actions stay.
#pragma once

#include <string_view>

#include "engine/canvas.h"
#include "engine/frames.h"
#include "engine/node.h"

namespace engine {

class Sprite : public Node {
public:
    Sprite();
    // Null if the picture can't be read.
    static Ref<Sprite> fromFile(std::string_view file);
    static Ref<Sprite> fromFrame(std::string_view frameName);
    static Ref<Sprite> fromTexture(Texture* texture);
    static Ref<Sprite> fromTexture(Texture* texture, const Rect& pixels);

    // False if the picture can't be read; the sprite then keeps the old picture.
    virtual bool setFile(std::string_view file);
    bool setFrame(std::string_view frameName);
    bool setFrame(const Frame* frame);
    void setTexture(Texture* texture);
    void setTexture(Texture* texture, const Rect& pixels);
    Texture* texture() const { return m_texture; }
    const Rect& pixels() const { return m_pixels; }

    void setFlippedX(bool flipped) { m_flippedX = flipped; }
    void setFlippedY(bool flipped) { m_flippedY = flipped; }
    void setBlend(Blend blend) { m_blend = blend; }
    // Draws with the game's own shader; null: the engine's.
    void setProgram(Ref<ShaderProgram> program) { m_program = std::move(program); }

    bool takesColour() const override { return true; }
    std::size_t look() const override;
    void draw(Canvas& canvas) override;

protected:
    // Called by every change of the picture. `offset` and `full` tell where `pixels` lie in the full picture.
    virtual void showPicture(Texture* texture, const Rect& pixels, Point offset, Size full);
    void drawPart(Canvas& canvas, const Rect& place, const Rect& pixels) const;
    Point m_lastPlace = SharpAtRest::kNowhere;

private:
    Ref<Texture> m_texture;
    Ref<ShaderProgram> m_program;
    Rect m_pixels;
    Point m_offset;
    bool m_flippedX = false, m_flippedY = false;
    Blend m_blend = Blend::normal;
};

}  // namespace engine
