// Draws into a hidden window and checks the pixels. Also: changes of the window's size, typed text, and the
// game in the background.
#include <SDL2/SDL.h>

#include "engine/color_layer.h"
#include "engine/control_button.h"
#include "engine/device.h"
#include "engine/flat_picture.h"
#include "engine/label.h"
#include "engine/nine_slice.h"
#include "engine/render_texture.h"
#include "engine/shader.h"
#include "engine/sprite.h"
#include "engine/text_field.h"
#include "engine/transition.h"
#include "tests/support/drawn_stage.h"

using namespace engine;

namespace {

// Offers a small picture whose quarters have different colours, so one look at a pixel tells which
// way up it is drawn.
struct DrawingTest : DrawnStageTest {
    // Four pixels: upper left red, upper right green, lower left blue, lower right half-transparent white.
    Ref<Texture> texture =
        create<Texture>(Image{2, 2, {255, 0, 0, 255, 0, 255, 0, 255, 0, 0, 255, 255, 255, 255, 255, 128}});
    // The picture is 2 by 2, so it covers twice `scale` in each direction around x and y.
    Ref<Sprite> add(float x, float y, float scale) {
        auto sprite = Sprite::fromTexture(texture);
        sprite->setPosition(x, y);
        sprite->setScale(scale);
        stage->addChild(sprite);
        return sprite;
    }
};

}  // namespace

TEST_F(DrawingTest, PicturesStandUprightAndFlip) {
    add(100, 100, 50);
    auto flipped = add(300, 100, 50);
    flipped->setFlippedX(true);
    flipped->setFlippedY(true);
    director().frame(0.01);
    // Covers 50 to 150 in both directions, and y grows upwards: 65 and 135 is the upper left
    // quarter.
    EXPECT_EQ(at(65, 135), 0xFF0000u);
    EXPECT_EQ(at(135, 135), 0x00FF00u);
    EXPECT_EQ(at(65, 65), 0x0000FFu);
    // White at half opacity over the black window gives about 128; rounding may differ between
    // drivers.
    EXPECT_NEAR(static_cast<int>(at(135, 65) & 0xFF), 128, 2);
    // Flipped both ways, the red quarter is at the lower right.
    EXPECT_EQ(at(335, 65), 0xFF0000u);
}

TEST_F(DrawingTest, OpacityAndColourStayWithTheirOwnNode) {
    auto parent = add(100, 100, 50);
    parent->setOpacity(0);
    auto child = Sprite::fromTexture(texture);
    // The middle of the parent in its own 2 by 2 points. With the parent's scale, the child covers
    // the same 100 by 100 points.
    child->setPosition(1, 1);
    parent->addChild(child);
    auto fill = create<ColorLayer>(Color{0, 0, 255}, 100);
    stage->addChild(fill, -1);
    auto label = TextLabel::make("I", "Arial", 300);
    label->setPosition(400, 600);
    fill->addChild(label);
    director().frame(0.01);
    EXPECT_EQ(at(65, 135), 0xFF0000u);
    // The middle of the big "I" is plain white: neither the layer's blue nor its opacity reaches
    // the label.
    EXPECT_EQ(at(400, 600), 0xFFFFFFu);
    // Full blue at opacity 100 over black leaves 100 in the lowest byte.
    EXPECT_EQ(at(600, 1000), 100u);
}

TEST_F(DrawingTest, ABadgeStaysWhenItsButtonFades) {
    const std::string file = testing::TempDir() + "green.png";
    ASSERT_TRUE(writeImage({1, 1, {0, 255, 0, 255}}, file));
    auto button = ControlButton::make(TextLabel::make("I", "Arial", 100), NineSlice::fromFile(file));
    button->setPreferredSize({200, 200});
    button->setPosition(300, 300);
    stage->addChild(button);
    auto badge = Sprite::fromTexture(texture);
    badge->setScale(40);  // the badge's upper left quarter is red
    // The button covers 200 to 400, so this is its upper right corner at 400, 400. The badge
    // covers 360 to 440 there.
    badge->setPosition(200, 200);
    button->addChild(badge);
    director().frame(0.01);
    EXPECT_EQ(at(220, 300), 0x00FF00u);
    EXPECT_EQ(at(300, 300), 0xFFFFFFu);
    button->runAction(fadeOut(0.1f));
    play(0.2);
    EXPECT_EQ(at(220, 300), 0u);
    EXPECT_EQ(at(300, 300), 0u);
    // Background and title have faded to black, but the badge, a child added from outside, is as
    // bright as before.
    EXPECT_EQ(at(370, 430), 0xFF0000u);
}

TEST_F(DrawingTest, SpritesOutliveTheTextureCache) {
    const std::string file = testing::TempDir() + "red.png";
    ASSERT_TRUE(writeImage({1, 1, {255, 0, 0, 255}}, file));
    auto sprite = Sprite::fromFile(file);
    sprite->setScale(100);
    sprite->setPosition(200, 200);
    stage->addChild(sprite);
    // Empties the cache while the sprite is in use; the sprite must hold the texture itself.
    forgetTextures();
    director().frame(0.01);
    EXPECT_EQ(at(200, 200), 0xFF0000u);
    // A file that can't be read is reported by the result and leaves the old picture and size in
    // place.
    EXPECT_FALSE(sprite->setFile("missing.png"));
    EXPECT_EQ(sprite->contentSize(), (Size{1, 1}));
}

// Shows one thing of each kind that lives in the drawing context: a picture from a file, one from
// memory, a program, text, and a picture that was drawn. After recoverDrawing() all of it must
// look the same in every pixel.
TEST_F(DrawingTest, ALostContextIsRestored) {
    const std::string file = testing::TempDir() + "blue.png";
    ASSERT_TRUE(writeImage({1, 1, {0, 0, 255, 255}}, file));
    auto fromFile = Sprite::fromFile(file);
    fromFile->setScale(90);
    fromFile->setPosition(500, 500);
    stage->addChild(fromFile);
    auto grey = add(100, 100, 50);
    grey->setProgram(
        create<ShaderProgram>("varying mediump vec2 v_texCoord; uniform sampler2D u_texture0;"
                              "void main() {"
                              "    lowp vec4 c = texture2D(u_texture0, v_texCoord);"
                              "    gl_FragColor = vec4(vec3(dot(c.rgb, vec3(0.25))), c.a); }"));
    auto label = TextLabel::make("Text", "Arial", 80);
    label->setPosition(300, 800);
    stage->addChild(label);
    // These pixels come from no file that could be read again.
    auto drawn = create<RenderTexture>(kDesignSize);
    drawn->draw(*label);
    drawn->keep();
    const auto copy = drawn->makeSprite();
    copy->setPosition(kDesignSize.width / 2, 300);
    stage->addChild(copy);
    director().frame(0.01);
    const Image before = window->picture();
    // The program gives each channel a quarter of the sum of the colours: 255 / 4 is about 64, or
    // 0x40.
    EXPECT_EQ(at(65, 135), 0x404040u);
    recoverDrawing();
    director().frame(0.01);
    EXPECT_EQ(before.pixels, window->picture().pixels);
    // A program that doesn't compile still gives an object, which says that it isn't good.
    EXPECT_FALSE(create<ShaderProgram>("nonsense")->isGood());
}

TEST_F(DrawingTest, PanelsKeepTheirCornersAndHaveNoSeams) {
    Image image{9, 9, {}};  // a red border of 3 pixels around a green middle
    for (int i = 0; i < 81; ++i) {
        // True for columns 3 to 5 in rows 3 to 5.
        const bool middle = i % 9 / 3 == 1 && i / 27 == 1;
        image.pixels.insert(image.pixels.end(),
                            {std::uint8_t(middle ? 0 : 255), std::uint8_t(middle ? 255 : 0), 0, 255});
    }
    const std::string file = testing::TempDir() + "panel.png";
    ASSERT_TRUE(writeImage(image, file));
    auto panel = NineSlice::fromFile(file, {3, 3, 3, 3});
    // Covers 60 to 240. The corners keep their 3 points, so 61 lies in the border and 66 already
    // in the middle.
    panel->setPreferredSize({180, 180});
    panel->setPosition(150, 150);
    stage->addChild(panel);
    auto wide = NineSlice::fromFile(file, {2, 1, 5, 1}, {0, 0, 9, 3});  // only the picture's red upper edge
    wide->setPreferredSize({301, 77});
    // The broken numbers and the turn keep the edges off whole pixels, where gaps between the
    // parts would show.
    wide->setPosition(400.3f, 600.7f);
    wide->setRotation(10);
    stage->addChild(wide);
    director().frame(0.01);
    EXPECT_EQ(at(61, 61), 0xFF0000u);
    EXPECT_EQ(at(66, 150), 0x00FF00u);  // the border's colour doesn't bleed into the middle
    // Walks along the middle of the turned panel; 0.176 is the tangent of 10 degrees. The source
    // is red throughout, so another colour would be a gap.
    for (float x = -130; x <= 130; x += 2)
        EXPECT_EQ(at(400 + x, 600 - x * 0.176f), 0xFF0000u) << x;
    panel->setPreferredSize({4, 4});  // too small for all four corners
    panel->setScale(20);
    // Two borders of 3 don't fit into 4 points, so they must shrink. At scale 20 the panel covers
    // 110 to 190.
    director().frame(0.01);
    EXPECT_EQ(at(120, 150), 0xFF0000u);
    EXPECT_EQ(panel->contentSize(), (Size{4, 4}));
}

TEST_F(DrawingTest, ABarKeepsItsRoundEndsWhereverASpriteIsExpected) {
    Image image{9, 9, {}};  // red ends around a green middle
    for (int i = 0; i < 81; ++i)
        image.pixels.insert(image.pixels.end(), {std::uint8_t(i % 9 / 3 == 1 ? 0 : 255),
                                                 std::uint8_t(i % 9 / 3 == 1 ? 255 : 0), 0, 255});
    const std::string file = testing::TempDir() + "bar.png";
    ASSERT_TRUE(writeImage(image, file));
    // Held as a plain Sprite on purpose: the size, scale and file are set through that type and
    // must still keep the ends.
    const Ref<Sprite> bar = NineSlice::fromFile(file, {3, 3, 3, 3}).get();
    bar->setContentSize({300, 9});
    bar->setAnchor({0, 0});
    bar->setPosition(100, 100);
    stage->addChild(bar);
    bar->setScaleX(0.1f);  // 30 points: 3 red, 24 green, 3 red
    director().frame(0.01);
    // Stretched like a usual sprite, an end would be 0.3 points wide, and these pixels would be
    // green.
    EXPECT_EQ(at(101, 104), 0xFF0000u);
    EXPECT_GT(at(115, 104) >> 8 & 255, 200u);
    EXPECT_EQ(at(129, 104), 0xFF0000u);
    EXPECT_EQ(at(131, 104), 0u);
    // A sprite would take on the size of the new picture, here 9 by 9. The bar must keep the size
    // it was given.
    ASSERT_TRUE(bar->setFile(file));
    EXPECT_EQ(bar->contentSize(), (Size{300, 9}));
}

TEST_F(DrawingTest, ANearlyEmptyBarIsShadedLikeAFullOne) {
    Image image{256, 16, {}};  // the upper half red, the lower half blue
    // The first eight rows are the upper half, since pictures are stored from the top.
    for (int i = 0; i < 256 * 16; ++i)
        image.pixels.insert(image.pixels.end(), {std::uint8_t(i < 256 * 8 ? 255 : 0), 0,
                                                 std::uint8_t(i < 256 * 8 ? 0 : 255), 255});
    const std::string file = testing::TempDir() + "shaded.png";
    ASSERT_TRUE(writeImage(image, file));
    const auto bar = NineSlice::fromFile(file, {4, 4, 248, 8});
    bar->setAnchor({0, 0});
    bar->setPosition(100, 100);
    // The bar is now 25.6 points wide but still 16 high. Its middle shrinks from 248 to 17.6
    // points in one direction; a source shrunk in both would mix the red with the blue.
    bar->setScaleX(0.1f);
    stage->addChild(bar);
    director().frame(0.01);
    EXPECT_EQ(at(112, 113), 0xFF0000u);
    EXPECT_EQ(at(112, 102), 0x0000FFu);
}

TEST_F(DrawingTest, ChildrenOfADisabledButtonAreGreyToo) {
    const std::string file = testing::TempDir() + "green.png";
    ASSERT_TRUE(writeImage({1, 1, {0, 255, 0, 255}}, file));
    auto button = ControlButton::make(nullptr, Sprite::fromFile(file));
    // The button covers 200 to 400 by 250 to 350, but its square picture just 250 to 350 in both
    // directions. So 220 is black and 270 is green.
    button->setPreferredSize({200, 100});  // the picture stays square
    button->setPosition(300, 300);
    button->setEnabled(false);
    stage->addChild(button);
    auto sign = Sprite::fromFile(file);
    sign->setScale(20);
    // The middle of the button, where the sign covers 290 to 310.
    sign->setPosition(100, 50);
    button->addChild(sign);
    director().frame(0.01);
    EXPECT_EQ(at(220, 300), 0u);
    EXPECT_EQ(at(270, 300), 0x00FF00u);
    EXPECT_EQ(at(300, 300), 0x00FF00u) << "no disabled look, no grey";
    // Only with a look for the disabled state does the button turn its children grey.
    button->setBackground(Sprite::fromFile(file), ButtonState::disabled);
    director().frame(0.01);
    const std::uint32_t grey = at(300, 300);
    // Grey means that red and green are nearly equal; the shade itself is left open.
    EXPECT_NEAR(static_cast<int>(grey >> 16), static_cast<int>(grey >> 8 & 255), 12);
    // The disabled background is drawn as it was given, without being turned grey.
    EXPECT_EQ(at(270, 300), 0x00FF00u);
}

TEST_F(DrawingTest, ClipsNestAndFollowTheScale) {
    auto outer = create<Node>(), inner = create<Node>();
    outer->setPosition(100, 100);
    outer->setScale(2);
    outer->setClip({0, 0, 100, 100});  // in the window: x and y from 100 to 300
    // Under the outer scale this is 200 to 400 in the window. Both clips together leave 200 to
    // 300: 150 lies in the outer one alone, 350 in the inner one alone.
    inner->setClip({50, 50, 100, 100});
    stage->addChild(outer);
    outer->addChild(inner);
    inner->addChild(create<ColorLayer>(Color{255, 0, 0}, 255));
    director().frame(0.01);
    EXPECT_EQ(at(250, 250), 0xFF0000u);
    EXPECT_EQ(at(150, 150), 0u);
    EXPECT_EQ(at(350, 250), 0u);
}

TEST_F(DrawingTest, AStillFrameNeedsFewDrawCallsAndAPictureOfItLooksTheSame) {
    // Sprites and labels are added in turn, so a call for each would make 100.
    for (int i = 0; i < 50; ++i) {
        add(static_cast<float>(20 + i * 12), 300, 5);
        auto label = TextLabel::make("x", "Arial", 20);
        label->setPosition(static_cast<float>(20 + i * 12), 330);
        stage->addChild(label);
    }
    director().frame(0.01);
    EXPECT_LE(window->drawCalls(), 2);
    const int quads = window->counters().quads;
    add(2000, 300, 5);  // outside of the window
    director().frame(0.01);
    // The sprite outside adds no quad, so it was left out before drawing.
    EXPECT_EQ(window->counters().quads, quads);
    auto picture = create<RenderTexture>(kDesignSize);
    picture->draw(*stage);
    auto copy = Sprite::fromTexture(picture->texture());
    EXPECT_EQ(copy->contentSize(), kDesignSize);
    // The drawn texture has its rows from the bottom up, so the sprite must be turned over.
    copy->setFlippedY(true);
    copy->setPosition(320, 568);
    // The sprite holds the texture, which must outlive the object that drew it.
    picture = nullptr;
    const Image before = window->picture();
    auto next = create<Scene>();
    next->addChild(copy);
    director().replace(next);
    director().frame(0.01);
    EXPECT_EQ(before.pixels, window->picture().pixels);
}

TEST_F(DrawingTest, APictureTakenWhileDrawingDisturbsNothing) {
    // Draws into another target in the middle of a frame. The red layer comes after it and shows
    // whether target and clip were put back: red at 50, nothing at 150.
    struct Photographer : Node {
        void draw(Canvas&) override { create<RenderTexture>(Size{50, 50})->draw(*create<Scene>()); }
    };
    auto clipped = create<Node>();
    clipped->setClip({0, 0, 100, 100});
    clipped->addChild(create<Photographer>());
    clipped->addChild(create<ColorLayer>(Color{255, 0, 0}, 255));
    stage->addChild(clipped);
    director().frame(0.01);
    EXPECT_EQ(at(50, 50), 0xFF0000u);
    EXPECT_EQ(at(150, 50), 0u);
}

TEST_F(DrawingTest, TransitionsShowTheOldSceneFirstAndTheNewOneAtTheEnd) {
    // The old window and the director's state must go before a window of another size is opened.
    window = nullptr;
    resetDirector();
    window = openWindow("test", {320, 668}, true);  // also shows 100 points above the design and 100 below
    constexpr float kAboveGame = 1130;
    // Both transitions must keep the same rules, at the middle of the game as well as near its
    // upper edge.
    for (const auto make : {fadeInTiles, fadeThroughBlack}) {
        auto old = create<Scene>(), next = create<Scene>();
        old->addChild(create<ColorLayer>(Color{255, 0, 0}, 255));
        next->addChild(create<ColorLayer>(Color{0, 255, 0}, 255));
        director().replace(old, make(0.5f));  // the first time, there is no scene to fade from
        director().frame(0.01);
        // Longer than the transition of 0.5 s, so the old scene is fully shown before the next one
        // begins.
        play(0.6);
        director().replace(next, make(0.5f));
        // After a thousandth of a second, the old red scene must still be nearly at full strength.
        director().frame(0.001);
        EXPECT_GT(at(100, 100) >> 16, 240u);
        EXPECT_GT(at(100, kAboveGame) >> 16, 240u);
        director().frame(1);  // a long first frame must not skip the transition
        EXPECT_GT(at(100, 100) >> 16, 200u);
        EXPECT_GT(at(100, kAboveGame) >> 16, 200u);
        play(0.6);
        EXPECT_EQ(at(100, 100), 0x00FF00u);
    }
}

// After the window's size has changed, taps must still reach what is visible under the finger.
TEST_F(DrawingTest, AWindowMayChangeItsSize) {
    auto label = TextLabel::make("Album", "Arial", 30);
    label->setPosition(320, 568);
    stage->addChild(label);
    director().frame(0.01);
    const unsigned before = window->picture().width;
    SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), 640, 900);
    director().frame(0.01);
    EXPECT_EQ(before, 320u);
    EXPECT_EQ(window->picture().width, 640u);
    // The director must take the new size from the window by itself; the test tells it nothing.
    EXPECT_EQ(director().frameSize(), (Size{640, 900}));
    // Positions in the window count from the top, those in the design from the bottom. The middle
    // of 900 becomes 568, and the upper edge becomes 1136.
    EXPECT_NEAR(director().fromFrame({320, 450}).y, 568, 0.1);
    EXPECT_NEAR(director().fromFrame({320, 0}).y, 1136, 0.1);
}

// A tap or a key ends the composition of a Korean syllable. Only then does the input method send the
// syllable, and by that time another text field may be in use. Some input methods never send the syllable.
TEST_F(DrawingTest, ComposedTextIsShownAndInsertedOnce) {
    // Sends one event through SDL's queue, as the system would, and plays the frame that handles
    // it.
    const auto happens = [](Uint32 type, const char* text = "", SDL_Keycode key = 0) {
        SDL_Event event{};
        event.type = type;
        if (type == SDL_KEYDOWN)
            event.key.keysym.sym = key;
        else if (type == SDL_TEXTEDITING)
            SDL_strlcpy(event.edit.text, text, sizeof event.edit.text);
        else if (type == SDL_TEXTINPUT)
            SDL_strlcpy(event.text.text, text, sizeof event.text.text);
        SDL_PushEvent(&event);
        director().frame(0.01);
    };
    const char* const kSyllable = "\uAD6D";
    auto field = create<TextField>(), next = create<TextField>();
    // Puts both fields back, empty, and begins a composition in the first. The syllable makes the
    // field wider but isn't yet part of its text.
    const auto begin = [&] {
        for (const auto& one : {field, next}) {
            one->removeFromParent();
            one->setText("");
            stage->addChild(one);
        }
        field->attachKeyboard();
        const float empty = field->contentSize().width;
        happens(SDL_TEXTEDITING, kSyllable);
        EXPECT_GT(field->contentSize().width, empty);
        EXPECT_EQ(field->text(), "");
    };
    begin();  // a tap on another field
    // The press ends the composition. The field inserts the syllable itself, without waiting for
    // the input method.
    happens(SDL_MOUSEBUTTONDOWN);
    EXPECT_EQ(field->text(), kSyllable);
    next->attachKeyboard();
    // The syllable arrives late, when the other field has the keyboard. It is already inserted, so
    // it must be dropped; the "a" after it is new text.
    happens(SDL_TEXTINPUT, kSyllable);
    happens(SDL_TEXTINPUT, "a");
    EXPECT_EQ(next->text(), "a");

    begin();  // the page is closed
    // The composing field is gone, and its late syllable must not land in the field that took
    // over.
    field->removeFromParent();
    next->attachKeyboard();
    happens(SDL_TEXTINPUT, kSyllable);
    EXPECT_EQ(next->text(), "");

    begin();  // a key that the input method doesn't use
    happens(SDL_KEYDOWN, "", SDLK_SPACE);
    // The space arrives before the late syllable. The text must still have the syllable first, and
    // just once.
    happens(SDL_TEXTINPUT, " ");
    happens(SDL_TEXTINPUT, kSyllable);
    EXPECT_EQ(field->text(), std::string(kSyllable) + " ");

    begin();  // the input method never sends the syllable, and the same one is typed again
    happens(SDL_MOUSEBUTTONDOWN);
    // A new key was pressed since the tap, so the same syllable now counts as typed again and must
    // not be dropped as late.
    happens(SDL_KEYDOWN, "", SDLK_g);
    happens(SDL_TEXTINPUT, kSyllable);
    EXPECT_EQ(field->text(), std::string(kSyllable) + kSyllable);
}

// This display is taller than the design: it also shows 100 points above the design and 100 below.
TEST_F(DrawingTest, OnATallerDisplayBackgroundsAndCoversFillTheWindow) {
    window = nullptr;
    resetDirector();
    window = openWindow("test", {640, 1336}, true);
    const auto show = [](const Ref<Node>& node) {
        auto scene = create<Scene>();
        scene->addChild(node);
        director().replace(scene);
        director().frame(0.01);
    };
    // Reads the pixel in column 50 of the given row, counted from the window's top. The picture
    // has 640 pixels a row and four bytes a pixel.
    const auto colour = [this](int fromTop) {
        const Image picture = window->picture();
        const std::uint8_t* const pixel = &picture.pixels[(static_cast<std::size_t>(fromTop) * 640 + 50) * 4];
        return std::pair(pixel[0], pixel[2]);  // red, blue
    };
    const auto background = Sprite::fromTexture(texture);
    background->setPosition(320, 568);
    // Fills exactly the 640 by 1136 points of the design.
    background->setScale(320, 568);
    show(background);
    // Row 50 lies in the strip above the design and row 1286 in the one below. Some colour there
    // is enough; its exact strength is left open.
    EXPECT_GT(colour(50).first, 50) << "red above, as at the upper edge";
    EXPECT_GT(colour(1286).second, 50) << "blue below";
    show(create<ColorLayer>(Color{0, 0, 255}, 255));
    EXPECT_EQ(colour(2).second, 255);
    const auto small = Sprite::fromTexture(texture);
    // Reaches from 1036 to 1136 and so touches the upper edge of the design. It isn't a
    // background, so the strip above it must stay black.
    small->setPosition(50, 1086);
    small->setScale(50);
    show(small);
    EXPECT_EQ(colour(50), (std::pair<std::uint8_t, std::uint8_t>()));
}

TEST_F(DrawingTest, PicturesShareCallsButKeepTheirOrder) {
    const auto plain = [](std::uint8_t red, std::uint8_t green) {
        return create<Texture>(Image{1, 1, {red, green, 0, 255}});
    };
    const Ref<Texture> below = plain(255, 0), above = plain(0, 255);
    const auto put = [&](const Ref<Texture>& texture, float x, float size) {
        const auto sprite = Sprite::fromTexture(texture);
        sprite->setPosition(x, 500);
        sprite->setScale(size);
        stage->addChild(sprite);
    };
    // Neighbours are 128 apart and at most 120 wide, so they don't overlap. The five big ones can
    // be drawn together and then the five small ones, although they were added in turn.
    for (int i = 0; i < 5; ++i) {
        put(below, 64 + 128 * static_cast<float>(i), 120);
        put(above, 64 + 128 * static_cast<float>(i), 60);
    }
    // Lies over the first green square and so can't join the other red ones below it. This makes
    // the third call.
    put(below, 64, 20);
    director().frame(0.01);
    EXPECT_LE(window->drawCalls(), 3);
    EXPECT_EQ(at(64, 500), 0xFF0000u);  // the last sprite covers the green one
    // 25 from the middle is inside the green 60 but outside the red 20.
    EXPECT_EQ(at(64, 525), 0x00FF00u);
    EXPECT_EQ(at(576, 500), 0x00FF00u);
    EXPECT_EQ(at(576, 550), 0xFF0000u);
}

TEST_F(DrawingTest, AdditivePicturesShareADrawCall) {
    const auto put = [&](Image image, float x, float size) {
        const auto sprite = Sprite::fromTexture(create<Texture>(std::move(image)));
        sprite->setPosition(x, 500);
        sprite->setScale(size);
        stage->addChild(sprite);
        return sprite;
    };
    put({1, 1, {200, 0, 0, 255}}, 100, 60);
    // The blend mode differs between its neighbours, yet must not split the draw call.
    put({1, 1, {0, 100, 0, 255}}, 100, 40)->setBlend(Blend::additive);
    put({1, 1, {0, 0, 255, 255}}, 100, 20);  // covers the red and the green sprite
    director().frame(0.01);
    EXPECT_EQ(window->drawCalls(), 1);
    // 25 from the middle there is just the red 200, or 0xC8. At 15 the green 100, or 0x64, is
    // added to it, and in the middle the blue covers both.
    EXPECT_EQ(at(125, 500), 0xC80000u);
    EXPECT_EQ(at(115, 500), 0xC86400u);
    EXPECT_EQ(at(100, 500), 0x0000FFu);
}

TEST_F(DrawingTest, AGameInTheBackgroundSavesProcessorTime) {
    // The test measures real time, so the held clock has to go.
    releaseClock();
    director().stopAnimation();
    const double start = steadySeconds();
    for (int i = 0; i < 5; ++i)
        director().frame();
    // Five frames in at least 0.1 s are 20 ms each on average, so a stopped game must wait instead
    // of spinning.
    EXPECT_GE(steadySeconds() - start, 0.1);
}

TEST_F(DrawingTest, ACachedPictureFollowsItsNodes) {
    // Draws its children through one FlatPicture instead of visiting them singly.
    struct Card : Node {
        // Room around the card's origin for its layers: the larger one reaches from -50 to 50.
        FlatPicture flat{Rect{-60, -60, 120, 120}};
        void visit(Canvas& canvas) override {
            const Transform before = canvas.transform();
            // The layers' positions are relative to the card, so its own transform comes first.
            // The old one is put back for the nodes that follow.
            canvas.setTransform(before * toParent());
            std::vector<Node*> layers(children().begin(), children().end());
            flat.draw(canvas, layers);
            canvas.setTransform(before);
        }
    };
    const auto card = create<Card>();
    card->setPosition(300, 500);
    stage->addChild(card);
    // Around 300, 500 the layers cover 100 and 60 points. So 265, 535 shows the large one alone,
    // and 276, 524 the small one above it.
    for (const float size : {50.0f, 30.0f}) {
        const auto layer = Sprite::fromTexture(texture);
        layer->setScale(size);
        card->addChild(layer);
    }
    play(0.2);
    EXPECT_EQ(at(265, 535), 0xFF0000u);
    EXPECT_EQ(at(276, 524), 0xFF0000u);
    EXPECT_EQ(at(335, 535), 0x00FF00u);
    // Black times the picture's red gives black. The change comes after still frames and must show
    // in the next one.
    card->children()[1]->setColor({0, 0, 0});
    director().frame(0.01);
    EXPECT_EQ(at(276, 524), 0u);
    play(0.2);
    recoverDrawing();  // as after a lost drawing context, with which the cached picture is lost
    // The picture must be drawn anew with the changed colour, not as it was at first.
    director().frame(0.01);
    EXPECT_EQ(at(276, 524), 0u);
    EXPECT_EQ(at(265, 535), 0xFF0000u);
    play(0.2);
    // Mirroring changes neither the size nor the position, yet it must be noticed too: the green
    // quarter moves to the upper left.
    static_cast<Sprite&>(*card->children()[0]).setFlippedX(true);
    director().frame(0.01);
    EXPECT_EQ(at(265, 535), 0x00FF00u);
}
