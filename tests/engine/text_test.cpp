// Texts: their size, their line breaks, and how they fit their box.
#include "engine/base/files.h"
#include "engine/font.h"
#include "engine/label.h"
#include "engine/text_lines.h"
#include "tests/support/drawn_stage.h"

using namespace engine;

struct TextTest : DrawnStageTest {};

TEST_F(TextTest, TextKnowsItsSizeAtOnce) {
    auto label = TextLabel::make("", "Arial", 20);
    // An empty text has no width but keeps the height of one line, which serves as the measure for
    // the line counts below.
    EXPECT_EQ(label->contentSize().width, 0);
    const float line = label->contentSize().height;
    EXPECT_GT(line, 20);
    // Sets the text and measures it with no frame in between, so the size can't depend on drawing.
    const auto widthOf = [&](const char* text) { return label->setText(text), label->contentSize().width; };
    // A blank at the end counts, and the width is the plain sum of the characters' widths.
    EXPECT_NEAR(widthOf("ab "), widthOf("a") + widthOf("b") + widthOf(" "), 0.01);
    // A width of 0 sets no limit. "\r\n" is one break, and a break at the end opens an empty line,
    // which makes 3. Chinese text breaks without blanks, a word too long for a line breaks inside,
    // and a long run of blanks makes just one break.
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
    // With a height given, the box itself is the size, however little the text fills it.
    label->setBox({100, 70});
    EXPECT_EQ(label->contentSize(), (Size{100, 70}));
}

TEST_F(TextTest, NoLineBeginsWithAFullStopOrEndsWithAnOpeningBracket) {
    auto label = TextLabel::make("中文中文", "Arial", 20);
    // Room for four characters and 1 to spare, so that rounding can't push the fourth one out.
    const float four = label->contentSize().width + 1;
    const struct {
        const char* text;
        std::vector<std::string_view> lines;
    } cases[] = {{"中文中文。中文", {"中文中", "文。中文"}},
                 {"中文中文，“中文”", {"中文中", "文，“中", "文”"}},
                 {"中文中（中文）", {"中文中", "（中文）"}},
                 {"中文中文！！", {"中文中", "文！！"}}};
    // The same font and size as the label that "four" was measured with, or the two widths
    // wouldn't match.
    Font& font = Font::find("Arial", 20);
    // Used again for each case, so breakLines must replace the lines of the case before and not
    // add to them.
    std::vector<TextLine> lines;
    for (const auto& [text, wanted] : cases) {
        breakLines(
            text, four, [&](char32_t c) { return font.glyph(c).advance; }, true, lines);
        std::vector<std::string_view> found;
        for (const TextLine& line : lines)
            found.push_back(line.text);
        EXPECT_EQ(found, wanted);
    }
}

TEST_F(TextTest, NoWordIsLeftAloneInTheLastLine) {
    // Each character is 1 wide and a line holds 14. "one two three" takes 13, which would leave
    // "four" alone, so "three" goes down with it. "one two three:" fills its 14 exactly and has
    // two words after it, so it stays. Each paragraph is treated by itself, and a single long word
    // has no other to join it.
    const struct {
        const char* text;
        std::vector<std::string_view> lines;
    } cases[] = {{"one two three four", {"one two", "three four"}},
                 {"one two three", {"one two three"}},
                 {"one two three: four five", {"one two three:", "four five"}},
                 {"aa bb cc dd ee ff\none two three four", {"aa bb cc", "dd ee ff", "one two", "three four"}},
                 {"incomprehensible", {"incomprehensib", "le"}}};
    std::vector<TextLine> lines;
    for (const auto& [text, wanted] : cases) {
        breakLines(
            text, 14, [](char32_t) { return 1.0f; }, true, lines, true);
        std::vector<std::string_view> found;
        for (const TextLine& line : lines)
            found.push_back(line.text);
        EXPECT_EQ(found, wanted);
    }
}

TEST_F(TextTest, LongTextsFitTheirBox) {
    const char* const longName = "Bartholomew the Unforgettable";
    auto label = TextLabel::make("Ann", "Arial", 24, {200, 0});
    label->setFit(Fit::shrink);
    const float line = label->contentSize().height;
    EXPECT_LT(label->contentSize().width, 60) << "a short text keeps its own width";
    label->setBox({150, 0});
    // A new box must not reset the fit that was chosen before.
    EXPECT_EQ(label->fit(), Fit::shrink);
    const struct {
        const char* text;
        Fit fit;
        Size box;
        // "smaller" means drawn below the size of 24 that was asked for, "cut" that a part isn't
        // shown. In a box of 100 the name is both, so shrinking has a limit. In 200 by 60 it takes
        // a second line and needs neither.
        bool smaller, cut;
    } cases[] = {
        {longName, Fit::shrink, {300, 0}, true, false},     {longName, Fit::shrink, {100, 0}, true, true},
        {longName, Fit::ellipsis, {200, 0}, false, true},   {longName, Fit::shrink, {150, 60}, true, false},
        {longName, Fit::ellipsis, {200, 60}, false, false}, {longName, Fit::ellipsis, {150, 34}, false, true},
        {"", Fit::shrink, {10, 0}, false, false},           {"1,284,550", Fit::shrink, {50, 0}, true, false}};
    // One label goes through all cases, so what an earlier box or fit did to it must leave nothing
    // behind.
    for (const auto& [text, fit, box, smaller, cut] : cases) {
        label->setText(text);
        label->setBox(box);
        label->setFit(fit);
        EXPECT_LE(label->contentSize().width, box.width + 0.5f);
        // Without a height in the box, the label stays as high as a line in full size, even when
        // its text is drawn smaller.
        EXPECT_EQ(label->contentSize().height, box.height > 0 ? box.height : line);
        EXPECT_EQ(label->shownSize() < 24, smaller) << text << box.width;
        EXPECT_EQ(label->isCut(), cut) << text << box.width;
        // Shrinking and cutting change only what is shown. The text itself is given back whole.
        EXPECT_EQ(label->text(), text);
    }
}

TEST_F(TextTest, LinesAreAsHighForEveryCharacterAndFont) {
    const auto heightOf = [](const char* text, const char* font) {
        return TextLabel::make(text, font, 22)->contentSize().height;
    };
    // A layout must not move when a text needs characters from another font or names a font that
    // doesn't exist, so the height of "A" in Arial holds for all of them.
    for (const char* font : {"Arial", "Helvetica-Bold", "Heiti SC", "no such font"})
        for (const char* text : {"", " ", "g", "\xE4\xB8\xAD", "\xF0\x9F\x99\x82", "\xE0\xB8\x81"})
            EXPECT_EQ(heightOf(text, font), heightOf("A", "Arial")) << font << ": " << text;
    // Shows that the two fonts really differ, so the equal heights above don't come from one font
    // used for both.
    EXPECT_GT(TextLabel::make("wide", "Helvetica-Bold", 22)->contentSize().width,
              TextLabel::make("wide", "Arial", 22)->contentSize().width);
}

TEST_F(TextTest, TextIsCutAtTheEdgesOfItsBox) {
    // Three lines of size 100 need far more than the height of 150, so without cutting they would
    // reach out of the box.
    auto label = TextLabel::make("HHHH\nHHHH\nHHHH", "Helvetica-Bold", 100, {400, 150});
    // Makes the position the lower left corner, so the box ends at y = 500 below.
    label->setAnchor({0, 0});
    label->setPosition(100, 500);
    stage->addChild(label);
    director().frame(0.01);
    const Image image = window->picture();
    // A row has 1280 bytes, 320 pixels of 4. The remainder by 255 turns 255 into 0, so opaque
    // alpha doesn't count as brightness. Full white doesn't either: what is found are the partly
    // lit pixels at the edges of letters.
    const auto brightest = [&](int fromRow, int toRow) {
        return *std::max_element(image.pixels.begin() + fromRow * 1280L, image.pixels.begin() + toRow * 1280L,
                                 [](int a, int b) { return a % 255 < b % 255; }) %
               255;
    };
    // Rows count from the top while y counts from the bottom, and the picture has half the stage's
    // size: (1136 - 500) / 2 = 318.
    const int lowerEdge = (1136 - 500) / 2;
    EXPECT_GT(brightest(lowerEdge - 5, lowerEdge), 0);
    EXPECT_EQ(brightest(lowerEdge, 568), 0);
}

TEST_F(TextTest, BitmapLabelsBreakOnlyAtBlanks) {
    const std::string folder = testing::TempDir();
    ASSERT_TRUE(writeImage({4, 4, std::vector<std::uint8_t>(64, 255)}, folder + "digits.png"));
    ASSERT_TRUE(
        writeFile(folder + "digits.fnt",
                  "font file=digits.png line=10 base=8\n"
                  "char code=49 x=0 y=0 width=4 height=4 left=0 top=0 advance=5\n"
                  "char code=32 x=0 y=0 width=0 height=0 advance=5\npair first=49 second=49 move=-1\n"));
    auto label = BitmapLabel::make("1 1", folder + "digits.fnt");
    ASSERT_TRUE(label);
    // Three characters of 5 make 15, the blank included, and the line is 10 high.
    EXPECT_EQ(label->contentSize(), (Size{15, 10}));
    // The line breaks at the blank, which then takes no width: two lines of 5, together 20 high.
    label->setLineWidth(5);
    EXPECT_EQ(label->contentSize(), (Size{5, 20}));
    label->setText("111");
    // Without a blank the text stays in one line, though it is wider than 5. Each of the two pairs
    // moves closer by 1: 15 - 2 = 13.
    EXPECT_EQ(label->contentSize(), (Size{13, 10}));
    EXPECT_FALSE(BitmapLabel::make("1", "missing.fnt"));
}

// Texts of other players may contain any characters, and must not draw outside of their box.
TEST_F(TextTest, WildTextsStayInTheirBox) {
    auto label = TextLabel::make("ab", "Arial", 20);
    label->setOutline({}, 2);
    stage->addChild(label);
    // Measured after the outline is set, so both widths include whatever the outline adds.
    const float ab = label->contentSize().width;
    // Characters that have no shape, such as blanks without width and marks of writing direction,
    // must not widen the text or show as boxes.
    for (const char* text : {"a\u200Bb", "a\u202Eb\u202C", "\uFEFFab", "a\u2066b\u2069", "a\u00ADb\uFE0F"}) {
        label->setText(text);
        EXPECT_NEAR(label->contentSize().width, ab, 0.01) << text;
    }
    std::string everything, marks;
    // Holds each byte once, the zero byte included, so much of it isn't valid UTF-8.
    for (int byte = 0; byte < 256; ++byte)
        everything += static_cast<char>(byte);
    // 10,000 accents that all belong on the single letter before them.
    for (int i = 0; i < 10'000; ++i)
        marks += "\u0301";
    const std::string texts[] = {everything,
                                 "cut \xE4\xB8",
                                 std::string(10'000, 'W'),
                                 std::string(10'000, ' '),
                                 std::string(10'000, '\n'),
                                 std::string(10'000, '!'),
                                 "e" + marks,
                                 "\u0634\u0643\u0631\u0627 %s%n \U0001F468\u200D\U0001F469\u200D\U0001F467"};
    for (const std::string& text : texts)
        for (const Fit fit : {Fit::none, Fit::shrink, Fit::ellipsis})
            for (const Size box : {Size{120, 0}, Size{120, 50}, Size{1, 1}}) {
                label->setText(text);
                label->setBox(box);
                label->setFit(fit);
                // Draws each combination too, as a wild text may do its harm only there.
                director().frame(0.01);
                // Fit::none doesn't promise a width, and a box of 1 has no room for even one
                // letter. Those combinations only have to get through a frame and keep their text.
                if (fit != Fit::none && box.width > 50) {
                    EXPECT_LE(label->contentSize().width, box.width + 0.5f) << text.substr(0, 9);
                }
                EXPECT_EQ(label->text(), text);
            }
}
