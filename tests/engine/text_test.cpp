// Texts: their size, their lines, and where they end.
#include "engine/base/files.h"
#include "engine/label.h"
#include "tests/support/drawn_stage.h"

using namespace engine;

struct TextTest : DrawnStageTest {};

TEST_F(TextTest, TextKnowsItsSizeAtOnce) {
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

TEST_F(TextTest, LinesAreAsHighForEveryCharacterAndFont) {
    const auto heightOf = [](const char* text, const char* font) {
        return TextLabel::make(text, font, 22)->contentSize().height;
    };
    for (const char* font : {"Arial", "Helvetica-Bold", "Heiti SC", "no such font"})
        for (const char* text : {"", " ", "g", "\xE4\xB8\xAD", "\xF0\x9F\x99\x82", "\xE0\xB8\x81"})
            EXPECT_EQ(heightOf(text, font), heightOf("A", "Arial")) << font << ": " << text;
    EXPECT_GT(TextLabel::make("wide", "Helvetica-Bold", 22)->contentSize().width,
              TextLabel::make("wide", "Arial", 22)->contentSize().width);
}

TEST_F(TextTest, TextIsCutAtTheEdgesOfItsBox) {
    auto label = TextLabel::make("HHHH\nHHHH\nHHHH", "Helvetica-Bold", 100, {400, 150});
    label->setAnchor({0, 0});
    label->setPosition(100, 500);
    stage->addChild(label);
    director().frame(0.01);
    const Image image = window->picture();
    const auto brightest = [&](int fromRow, int toRow) {
        return *std::max_element(image.pixels.begin() + fromRow * 1280L, image.pixels.begin() + toRow * 1280L,
                                 [](int a, int b) { return a % 255 < b % 255; }) %
               255;
    };
    const int lowerEdge = (1136 - 500) / 2;
    EXPECT_GT(brightest(lowerEdge - 5, lowerEdge), 0);
    EXPECT_EQ(brightest(lowerEdge, 568), 0);
}

TEST_F(TextTest, BitmapLabelsBreakOnlyAtBlanks) {
    const std::string folder = BUILD_FOLDER;
    ASSERT_TRUE(writeImage({4, 4, std::vector<std::uint8_t>(64, 255)}, folder + "digits.png"));
    ASSERT_TRUE(
        writeFile(folder + "digits.fnt",
                  "font file=digits.png line=10 base=8\n"
                  "char code=49 x=0 y=0 width=4 height=4 left=0 top=0 advance=5\n"
                  "char code=32 x=0 y=0 width=0 height=0 advance=5\npair first=49 second=49 move=-1\n"));
    auto label = BitmapLabel::make("1 1", folder + "digits.fnt");
    ASSERT_TRUE(label);
    EXPECT_EQ(label->contentSize(), (Size{15, 10}));
    label->setLineWidth(5);
    EXPECT_EQ(label->contentSize(), (Size{5, 20}));
    label->setText("111");
    EXPECT_EQ(label->contentSize(), (Size{13, 10}));
    EXPECT_FALSE(BitmapLabel::make("1", "missing.fnt"));
}
