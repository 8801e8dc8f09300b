// What is drawn, looked at pixel by pixel on a window that nobody sees.
#include <filesystem>
#include <map>
#include <random>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/color_layer.h"
#include "engine/frames.h"
#include "engine/label.h"
#include "engine/nine_slice.h"
#include "engine/particles.h"
#include "engine/render_texture.h"
#include "engine/sprite.h"
#include "engine/transition.h"
#include "engine/window.h"
#include "tests/support/stage.h"

using namespace engine;

namespace {

struct DrawingTest : StageTest {
    std::unique_ptr<Window> window = openWindow("test", {320, 568}, true);
    Ref<Texture> texture;
    DrawingTest() {
        // Upper left red, upper right green, lower left blue, lower right half-transparent white.
        texture = create<Texture>(
            Image{2, 2, {255, 0, 0, 255, 0, 255, 0, 255, 0, 0, 255, 255, 255, 255, 255, 128}}, "");
    }
    ~DrawingTest() override {
        texture = nullptr;
        resetDirector();
        window = nullptr;
    }
    // The colour at a window point, as 0xRRGGBB.
    unsigned at(float x, float y) {
        const Image image = window->picture();
        const auto column = static_cast<std::size_t>(x / 2), row = static_cast<std::size_t>((1136 - y) / 2);
        const std::uint8_t* pixel = &image.pixels[(row * image.width + column) * 4];
        return static_cast<unsigned>(pixel[0]) << 16 | static_cast<unsigned>(pixel[1]) << 8 | pixel[2];
    }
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
    EXPECT_EQ(at(65, 135), 0xFF0000u);
    EXPECT_EQ(at(135, 135), 0x00FF00u);
    EXPECT_EQ(at(65, 65), 0x0000FFu);
    EXPECT_NEAR(static_cast<int>(at(135, 65) & 0xFF), 128, 2);
    EXPECT_EQ(at(335, 65), 0xFF0000u);
}

TEST_F(DrawingTest, OpacityAndColourStayWithTheirOwnNode) {
    auto parent = add(100, 100, 50);
    parent->setOpacity(0);
    auto child = Sprite::fromTexture(texture);
    child->setPosition(1, 1);
    parent->addChild(child);
    auto fill = create<ColorLayer>(Color{0, 0, 255}, 100);
    stage->addChild(fill, -1);
    auto label = TextLabel::make("I", "Arial", 300);
    label->setPosition(400, 600);
    fill->addChild(label);
    director().frame(0.01);
    EXPECT_EQ(at(65, 135), 0xFF0000u);
    EXPECT_EQ(at(400, 600), 0xFFFFFFu);
    EXPECT_EQ(at(600, 1000), 100u);
}

TEST_F(DrawingTest, SpritesOutliveTheCacheAndALostContext) {
    const std::string file = std::string(BUILD_FOLDER) + "red.png";
    ASSERT_TRUE(writeImage({1, 1, {255, 0, 0, 255}}, file));
    auto sprite = Sprite::fromFile(file);
    sprite->setScale(100);
    sprite->setPosition(200, 200);
    stage->addChild(sprite);
    forgetTextures();
    director().frame(0.01);
    EXPECT_EQ(at(200, 200), 0xFF0000u);
    reloadTextures();
    director().frame(0.01);
    EXPECT_EQ(at(200, 200), 0xFF0000u);
    EXPECT_FALSE(sprite->setFile("missing.png"));
    EXPECT_EQ(sprite->contentSize(), (Size{1, 1}));
}

TEST_F(DrawingTest, ClipsNestAndFollowTheScale) {
    auto outer = create<Node>(), inner = create<Node>();
    outer->setPosition(100, 100);
    outer->setScale(2);
    outer->setClip({0, 0, 100, 100});  // 100..300 on the window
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
    for (int i = 0; i < 50; ++i) {
        add(static_cast<float>(20 + i * 12), 300, 5);
        auto label = TextLabel::make("x", "Arial", 20);
        label->setPosition(static_cast<float>(20 + i * 12), 330);
        stage->addChild(label);
    }
    director().frame(0.01);
    EXPECT_LE(window->drawCalls(), 2);
    auto picture = create<RenderTexture>(kDesignSize);
    picture->draw(*stage);
    auto copy = picture->makeSprite();
    copy->setPosition(320, 568);
    const Image before = window->picture();
    auto next = create<Scene>();
    next->addChild(copy);
    director().replace(next);
    director().frame(0.01);
    EXPECT_EQ(before.pixels, window->picture().pixels);
}

TEST_F(DrawingTest, TransitionsShowTheOldSceneFirstAndTheNewOneAtTheEnd) {
    for (const auto make : {fadeInTiles, fadeThroughBlack}) {
        auto old = create<Scene>(), next = create<Scene>();
        old->addChild(create<ColorLayer>(Color{255, 0, 0}, 255));
        next->addChild(create<ColorLayer>(Color{0, 255, 0}, 255));
        director().replace(old);
        director().frame(0.01);
        director().replace(next, make(0.5f));
        director().frame(0.001);
        EXPECT_GT(at(100, 100) >> 16, 240u);
        play(0.6);
        EXPECT_EQ(at(100, 100), 0x00FF00u);
    }
}

TEST_F(DrawingTest, TextKnowsItsSizeAtOnce) {
    auto label = TextLabel::make("", "Arial", 20);
    EXPECT_EQ(label->contentSize().width, 0);
    const float line = label->contentSize().height;
    EXPECT_GT(line, 20);
    const auto widthOf = [&](const char* text) { return label->setText(text), label->contentSize().width; };
    EXPECT_NEAR(widthOf("ab "), widthOf("a") + widthOf("b") + widthOf(" "), 0.01);
    const struct {
        const char* text;
        float width;
        int lines;
    } cases[] = {
        {"one two", 0, 1},           {"one\r\ntwo\n", 0, 3},
        {"one two three", 80, 2},    {"\xE4\xB8\xAD\xE6\x96\x87\xE4\xB8\xAD\xE6\x96\x87", 45, 2},
        {"incomprehensible", 60, 3}, {"one                                     two", 80, 2},
    };
    for (const auto& [text, width, lines] : cases) {
        label->setText(text);
        label->setBox({width, 0});
        EXPECT_NEAR(label->contentSize().height, line * static_cast<float>(lines), 0.01) << text;
    }
    label->setBox({100, 70});
    EXPECT_EQ(label->contentSize(), (Size{100, 70}));
}

TEST_F(DrawingTest, DamagedFilesGiveNothingAndALine) {
    const std::string folder = std::string(BUILD_FOLDER) + "damaged/";
    std::filesystem::create_directories(folder);
    ASSERT_TRUE(writeImage({4, 4, std::vector<std::uint8_t>(64, 200)}, folder + "good.png"));
    const std::map<std::string, std::string> good = {
        {"picture.png", *readFile(folder + "good.png")},
        {"sheet.plist",
         "<plist><dict><key>texture</key><dict><key>file</key><string>good.png</string></dict>"
         "<key>frames</key><dict><key>a0001.png</key><dict><key>x</key><integer>1</integer><key>width"
         "</key><integer>2</integer><key>height</key><integer>2</integer></dict></dict></dict></plist>"},
        {"font.fnt",
         "font file=good.png line=10 base=8\nchar code=65 x=0 y=0 width=4 height=4 advance=5\n"
         "pair first=65 second=65 move=-1\n"},
        {"spark.plist",
         "<plist><dict><key>texture</key><string>good.png</string><key>count</key><integer>9</integer>"
         "<key>rate</key><real>99</real><key>life</key><real>0.5</real></dict></plist>"}};
    const auto load = [&](const std::string& name, const std::string& path) {
        if (name == "picture.png")
            return readImage(path).has_value();
        if (name == "sheet.plist")
            return loadSheet(path) && frameByName("a0001.png");
        if (name == "font.fnt")
            return BitmapLabel::make("AA", path) != nullptr;
        const auto particles = Particles::fromFile(path);
        if (particles)
            particles->update(0.1f);
        return particles != nullptr;
    };
    int lines = 0;
    setLogSink([&](LogLevel, std::string_view) { ++lines; });
    std::mt19937 random(7);
    for (const auto& [name, content] : good) {
        for (int damage = 0; damage < 200; ++damage) {
            std::string bad = content.substr(0, damage % 3 ? content.size() : random() % content.size());
            for (int i = 0; i < 3 && !bad.empty(); ++i)
                bad[random() % bad.size()] = static_cast<char>(random());
            const std::string path = folder + std::to_string(damage) + name;  // readers remember good files
            writeFile(path, bad);
            forgetFrames();
            load(name, path);
        }
        EXPECT_GT(lines, 0) << name;
        lines = 0;
        writeFile(folder + name, content);
        forgetFrames();
        EXPECT_TRUE(load(name, folder + name)) << name;
    }
    setLogSink(nullptr);
}
