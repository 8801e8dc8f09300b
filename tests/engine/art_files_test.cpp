// Reads files of pictures, frames, fonts and particles, both intact and damaged ones.
#include <filesystem>
#include <map>
#include <random>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/frames.h"
#include "engine/label.h"
#include "engine/particles.h"
#include "engine/sprite.h"
#include "tests/support/stage.h"

using namespace engine;

struct ArtFilesTest : StageTest {};

TEST_F(ArtFilesTest, FramesPlayAsAnAnimationAndTheLastOneStays) {
    const std::string folder = testing::TempDir() + "frames/";
    std::filesystem::create_directories(folder);
    // 8 * 4 pixels of four bytes make the 128 bytes.
    ASSERT_TRUE(writeImage({8, 4, std::vector<std::uint8_t>(128, 200)}, folder + "walk.png"));
    std::string frames;
    // The last digit of the name gives x: 0, 1 and 3. Number 3 is left out on purpose. Each frame
    // is cut 4 by 2 but claims a full size of 20 by 10.
    for (const char* name : {"go0001.png", "go0002.png", "go0004.png"})
        frames +=
            std::string("<key>") + name + "</key><dict><key>x</key><integer>" +
            std::to_string(name[5] - '1') +
            "</integer><key>width</key><integer>4</integer><key>height</key><integer>2</integer>"
            "<key>fullWidth</key><integer>20</integer><key>fullHeight</key><integer>10</integer></dict>";
    ASSERT_TRUE(
        writeFile(folder + "walk.plist",
                  "<plist><dict><key>texture</key><dict><key>file</key><string>walk.png</string></dict>"
                  "<key>frames</key><dict>" +
                      frames + "</dict></dict></plist>"));
    ASSERT_TRUE(loadSheet(folder + "walk.plist"));
    auto steps = framesInSequence("go");
    ASSERT_EQ(steps.size(), 2u);  // the sequence ends at the first missing number
    // A pattern without a number yields the one frame of that name instead of running on.
    EXPECT_EQ(framesInSequence("go0001.png", "%s").size(), 1u);

    auto sprite = create<Sprite>();
    stage->addChild(sprite);
    // Two frames of 0.1 s, played twice, last 0.4 s.
    sprite->runAction(repeat(animate(create<Animation>(steps, 0.1f)), 2));
    director().frame(0.01);
    // The sprite takes the full size of the frame, not the 4 by 2 that are stored in the sheet.
    EXPECT_EQ(sprite->contentSize(), (Size{20, 10}));
    // Each row: seconds to wait; x, in the picture, of the frame that is shown afterwards.
    const double cases[][2] = {{0.05, 0}, {0.1, 1}, {0.1, 0}, {0.1, 1}, {0.5, 1}};
    // The waits add up to about 0.05, 0.15, 0.25, 0.35 and 0.85 s. The last lies well past the end
    // at 0.4 s, where the second frame must stay.
    for (const auto& [wait, x] : cases) {
        director().frame(wait);
        EXPECT_EQ(sprite->pixels().x, x);
    }
    bool over = false;
    // An animation without frames must end at once and let the sequence go on to its next action.
    sprite->runAction(
        sequence({animate(create<Animation>(std::vector<Ref<Frame>>{}, 0.1f)), call([&] { over = true; })}));
    play(0.05);
    EXPECT_TRUE(over);
    forgetFrames();
    EXPECT_FALSE(frameByName("go0001.png"));
}

// 1000 particles a second for 0.01 s are about 10, fewer than the limit of 50. They live 0.2 s, so
// some are left after 0.05 s and none after 0.35 s.
TEST_F(ArtFilesTest, AShortBurstOfParticlesIsSeenAndEnds) {
    ParticlePlan plan;
    plan.texture = create<Texture>(Image{1, 1, {255, 255, 255, 255}});
    plan.count = 50;
    plan.rate = 1000;
    plan.duration = 0.01f;  // shorter than the 1/60 s between two updates
    plan.life = {0.2f, 0};
    auto burst = create<Particles>(plan);
    stage->addChild(burst);
    play(0.05);
    EXPECT_FALSE(burst->isOver());
    play(0.3);
    EXPECT_TRUE(burst->isOver());
    EXPECT_FALSE(Particles::fromFile("missing.plist"));
}

TEST_F(ArtFilesTest, DamagedFilesGiveNothingAndAWarning) {
    const std::string folder = testing::TempDir() + "damaged/";
    std::filesystem::create_directories(folder);
    ASSERT_TRUE(writeImage({4, 4, std::vector<std::uint8_t>(64, 200)}, folder + "good.png"));
    // Intact contents by file name. The three text files refer to good.png, which therefore stays
    // undamaged in the folder.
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
    // Reads a file with the reader for its kind and also uses the result, since a bad value may do
    // harm only then: the text "AA" needs the font's pair, and the particles are moved by 0.1 s.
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
    // A fixed seed repeats the same damage in each run, so a failure can be reproduced.
    std::mt19937 random(7);
    for (const auto& [name, content] : good) {
        for (int damage = 0; damage < 200; ++damage) {
            // Every third file is also cut to a random length, possibly to nothing. Then up to
            // three bytes are overwritten, perhaps with their old values.
            std::string bad = content.substr(0, damage % 3 ? content.size() : random() % content.size());
            for (int i = 0; i < 3 && !bad.empty(); ++i)
                bad[random() % bad.size()] = static_cast<char>(random());
            // A new name each time, since files are cached by name.
            const std::string path = folder + std::to_string(damage) + name;
            writeFile(path, bad);
            forgetFrames();
            // The result is ignored, because a slightly damaged file may still be readable. What
            // counts is that reading ends and that each kind of file gives some warning.
            load(name, path);
        }
        EXPECT_GT(lines, 0) << name;
        lines = 0;
        writeFile(folder + name, content);
        // Without this, a frame left by a damaged sheet could stand in for one from the intact
        // sheet.
        forgetFrames();
        EXPECT_TRUE(load(name, folder + name)) << name;
    }
    // The sink refers to the local `lines` and must not outlast the test.
    setLogSink(nullptr);
}

// Pictures of the art build contain their pixels twice. If one copy is damaged, the other is used.
TEST_F(ArtFilesTest, ADamagedPictureIsRepairedOrRefusedWithOneWarning) {
    // Comes from the art build's output, so that build has to run before this test.
    const std::string good =
        *readFile(std::string(SOURCE_FOLDER) + "build/art/Animation/BattleParticle/fx_blade_area.png");
    const std::string path = testing::TempDir() + "packed.png";
    Image whole, image;
    ASSERT_TRUE(writeFile(path, good) && readMultiplied(path, whole));
    int lines = 0, healed = 0;
    setLogSink([&](LogLevel, std::string_view) { ++lines; });
    std::mt19937 random(7);
    for (int damage = 0; damage < 500; ++damage) {
        std::string bad = good.substr(0, damage % 5 ? good.size() : random() % good.size());
        // Hits one to three bytes. XOR with 1 to 255 changes the byte in each hit, unlike an
        // overwrite, which might leave it as it was.
        for (int i = damage % 3; i >= 0 && !bad.empty(); --i)
            bad[random() % bad.size()] ^= static_cast<char>(1 + random() % 255);
        writeFile(path, bad);
        lines = 0;
        const bool isRead = readMultiplied(path, image);
        // Read in spite of damage, with one warning: the second copy of the pixels was used.
        healed += isRead && lines == 1;
        // A picture that is read must equal the whole one in every pixel; wrong pixels don't count
        // as a repair. A refused one must give exactly one line.
        EXPECT_TRUE(isRead ? image.pixels == whole.pixels : lines == 1) << damage;
        EXPECT_LE(lines, 1) << damage;
    }
    EXPECT_GT(healed, 0);
    writeFile(path, good.substr(0, 100));
    forgetTextures();
    lines = 0;
    // Stands for a page that asks for its picture in each frame. The failure must be remembered,
    // or the log would fill with the same warning.
    for (int frame = 0; frame < 3; ++frame)
        EXPECT_FALSE(loadTexture(path));
    EXPECT_EQ(lines, 1);
    setLogSink(nullptr);
}
