// The cache of textures: its budget, and when files are read ahead or again.
#include <filesystem>

#include "engine/base/files.h"
#include "engine/device.h"
#include "engine/frames.h"
#include "engine/label.h"
#include "engine/sprite.h"
#include "tests/support/patience.h"
#include "tests/support/stage.h"

using namespace engine;

namespace {

constexpr int kSide = 10;
// 4 bytes a pixel: 10 * 10 * 4 = 400. The tests count memory in pictures of this size.
constexpr std::size_t kBytes = kSide * kSide * 4;

struct TexturesTest : StageTest {
    TexturesTest() {
        std::filesystem::create_directories(folder);
        // A texture kept from an earlier test would disturb the counts and could hide that a file
        // is read again.
        forgetTextures();
    }
    // The budget outlives the fixture, and a test may have set it to 0. This puts back 128 MB.
    ~TexturesTest() override { setTextureBudget(128u << 20); }

    // Writing a name again with another width replaces the file, and the width then tells which
    // version was read.
    std::string picture(const std::string& name, int width = kSide) const {
        const std::string path = folder + name + ".png";
        EXPECT_TRUE(writeImage({width, kSide, std::vector<std::uint8_t>(kSide * width * 4, 200)}, path));
        return path;
    }
    // Each character ends the name of one frame: "123" gives step0001.png to step0003.png.
    void sheet(const std::string& frames) const {
        std::string entries;
        for (const char frame : frames)
            entries += std::string("<key>step000") + frame +
                       ".png</key><dict><key>width</key><integer>2</integer><key>height</key>"
                       "<integer>2</integer></dict>";
        writeFile(folder + "steps.plist",
                  "<plist><dict><key>texture</key><dict><key>file</key><string>steps.png</string></dict>"
                  "<key>frames</key><dict>" +
                      entries + "</dict></dict></plist>");
    }
    // Sets the same folders again, as an update does after writing its files.
    static void filesChanged() { setSearchPaths(searchPaths()); }

    // Declared last, but ready before the constructor's body uses it, as members are set up first.
    const std::string folder = testing::TempDir() + "textures/";
};

TEST_F(TexturesTest, UnusedPicturesStayWithinTheBudgetAndTheLongestUnusedGoFirst) {
    // Other textures may be alive already, so the test counts from here.
    const std::size_t before = textureMemory().living;
    const std::string names[] = {picture("a"), picture("b"), picture("c")};
    Ref<Texture> shown = loadTexture(names[0]);
    EXPECT_EQ(loadTexture(names[0]), shown);
    EXPECT_EQ(textureMemory().living, before + kBytes);
    // The frame after each name separates their last uses in time, which makes "b" the longest
    // unused.
    for (const std::string& name : names)  // of these, only "a" stays in use
        if (loadTexture(name))
            director().frame(0);
    EXPECT_EQ(textureMemory().unused, 2 * kBytes);

    // Leaves room for "a" and one more picture, so one of the two unused ones has to go.
    setTextureBudget(before + 2 * kBytes);
    EXPECT_EQ(textureMemory().unused, kBytes);
    // Without their files, the pictures can only come from the cache. This shows that "b" was
    // dropped and "c" kept.
    std::filesystem::remove(names[1]);
    std::filesystem::remove(names[2]);
    EXPECT_FALSE(loadTexture(names[1]));
    EXPECT_TRUE(loadTexture(names[2]));

    setTextureBudget(0);  // textures in use are kept all the same
    director().frame(0);
    EXPECT_EQ(textureMemory().unused, 0u);
    EXPECT_EQ(textureMemory().living, before + kBytes);
}

TEST_F(TexturesTest, ALostContextDoesntChangeTheMemoryCount) {
    const std::size_t before = textureMemory().living;
    Ref<Texture> shown = loadTexture(picture("smooth"));
    shown->useMipmaps();
    // Taken after useMipmaps, so it includes the smaller copies, which recovery has to count again
    // as well.
    const std::size_t own = textureMemory().living - before;
    recoverDrawing();
    EXPECT_EQ(textureMemory().living, before + own);
    // If recovery had counted anything twice or not at all, the difference would remain here.
    shown = nullptr;
    director().frame(0);
    EXPECT_EQ(textureMemory().living, before);
}

TEST_F(TexturesTest, EveryUpdateCountsThoughNamesAndFoldersStayTheSame) {
    picture("steps", 4);
    sheet("123");
    const std::string font = folder + "digits.fnt";
    // Code 65 is "A", so a label with this one letter is exactly as wide as the advance in the
    // file.
    writeFile(font, "font file=steps.png line=10 base=8\nchar code=65 width=2 height=2 advance=5\n");
    ASSERT_TRUE(loadSheet(folder + "steps.plist"));
    const auto sprite = Sprite::fromFrame("step0001.png");
    // Two rounds, as a change could be noticed the first time only. The second also takes frames
    // away: 4 and then 1, so old ones must not linger.
    for (const int width : {6, 8}) {
        picture("steps", width);
        sheet(width == 6 ? "1234" : "1");
        writeFile(font, "font file=steps.png line=10 base=8\nchar code=65 width=2 height=2 advance=" +
                            std::to_string(width) + "\n");
        // Has to come after all three files are written, or something could be read again too
        // early and stay old.
        filesChanged();
        ASSERT_TRUE(loadSheet(folder + "steps.plist"));
        EXPECT_EQ(framesInSequence("step").size(), width == 6 ? 4u : 1u);
        EXPECT_EQ(frameByName("step0001.png")->texture()->width(), width);
        EXPECT_EQ(BitmapLabel::make("A", font)->contentSize().width, static_cast<float>(width));
        EXPECT_EQ(sprite->texture()->width(), 4) << "a sprite must keep the picture that it shows";
    }
}

TEST_F(TexturesTest, AWorkerReadsAheadOnePictureAFrame) {
    const std::string names[] = {picture("first"), picture("second"), picture("third")};
    for (const std::string& name : names)
        loadTextureAhead(name);
    loadTextureAhead(folder + "missing.png");
    // The largest growth within one frame. Uploading all three pictures at once would make it 1200
    // instead of 400.
    std::size_t most = 0;
    stepUntil([] { return textureMemory().unused >= 3 * kBytes; },
              [&most] {
                  const std::size_t before = textureMemory().unused;
                  director().frame(0);
                  // The difference is unsigned, so it relies on unused memory not shrinking during
                  // these frames. The budget is far above these few pictures.
                  most = std::max(most, textureMemory().unused - before);
              });
    EXPECT_EQ(most, kBytes);
    for (const std::string& name : names) {
        // With the file removed, only the copy that was read ahead can answer.
        std::filesystem::remove(name);
        EXPECT_TRUE(loadTexture(name)) << name;
    }
    // After a picture that is no longer wanted, the worker must go on with the next one.
    loadTextureAhead(picture("lost"));
    // Drops the request for "lost", perhaps while the worker is still busy with it.
    resetDirector();
    // Twice as wide, so it counts as 2 pictures: 3 + 2 = 5. If "lost" arrived instead, there would
    // be only 4, and the wait wouldn't end on it.
    loadTextureAhead(picture("late", 2 * kSide));
    stepUntil([] { return textureMemory().unused >= 5 * kBytes; }, [] { director().frame(0); });
    std::filesystem::remove(folder + "late.png");
    EXPECT_TRUE(loadTexture(folder + "late.png"));
}

}  // namespace
