// Checks the built art: what the tables name exists and can be read, and some pictures have the right size.
#include <tinyxml2.h>

#include <algorithm>
#include <complex>
#include <cstdint>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <functional>
#include <numbers>
#include <set>
#include <span>

#include "engine/base/files.h"
#include "engine/frames.h"
#include "engine/label.h"
#include "engine/nine_slice.h"
#include "engine/particles.h"
#include "tests/support/stage.h"

using namespace engine;
namespace fs = std::filesystem;

namespace {

const std::string kSource = SOURCE_FOLDER, kArt = kSource + "build/art/";

struct ArtTest : StageTest {
    static void SetUpTestSuite() {
        ASSERT_EQ(std::system(("'" + kSource + "tools/art/build'").c_str()), 0);
        std::vector<std::string> folders;
        for (const auto& entry : fs::recursive_directory_iterator(kArt))
            if (entry.is_directory())
                folders.push_back(entry.path().string());
        folders.push_back(kSource + "assets/config");
        setSearchPaths(folders);
    }
    static std::vector<std::string> files(const std::string& folder, const std::string& ending) {
        std::vector<std::string> found;
        for (const auto& entry : fs::directory_iterator(kArt + folder))
            if (entry.path().extension() == ending)
                found.push_back(entry.path().string());
        return found;
    }
};

}  // namespace

TEST_F(ArtTest, EverythingThatTheTablesNameExists) {
    std::set<std::string> missing;
    std::string table;
    const auto look = [&](const tinyxml2::XMLElement& row) {
        const bool sheet = row.Attribute("type", "sequence") || std::string_view(row.Name()) == "package";
        for (auto* value = row.FirstAttribute(); value; value = value->Next()) {
            const std::string name = value->Value(), ending = fs::path(name).extension();
            const bool file = ending == ".png" || ending == ".plist" || ending == ".wav" || ending == ".fnt";
            if (sheet && value->Name() == std::string_view("filename") ? !fileExists(name + ".plist")
                                                                       : file && !fileExists(name))
                missing.insert(table + ": " + name);
        }
    };
    const std::function<void(const tinyxml2::XMLElement&)> walk = [&](const auto& parent) {
        for (auto* row = parent.FirstChildElement(); row; row = row->NextSiblingElement()) {
            look(*row);
            walk(*row);
        }
    };
    for (const auto& file : fs::directory_iterator(kSource + "assets/config")) {
        table = file.path().filename();
        tinyxml2::XMLDocument rows;
        if (table == "announce.xml" || table == "product.json")
            continue;
        ASSERT_EQ(rows.LoadFile(file.path().c_str()), tinyxml2::XML_SUCCESS) << table;
        walk(*rows.RootElement());
    }
    EXPECT_EQ(missing, std::set<std::string>());
}

TEST_F(ArtTest, SheetsParticlesAndFontsCanBeRead) {
    for (const char* kind : {"Battle", "UI"}) {
        const std::string folder = std::string("Animation/") + kind;
        for (const std::string& file : files(folder + "Sequence", ".plist")) {
            EXPECT_TRUE(loadSheet(file)) << file;
            EXPECT_GE(framesInSequence(fs::path(file).stem().string()).size(), 4u) << file;
            forgetFrames();
        }
        for (const std::string& file : files(folder + "Particle", ".plist"))
            EXPECT_TRUE(Particles::fromFile(file)) << file;
    }
    for (const std::string& file : files("UI", ".fnt")) {
        const auto label = BitmapLabel::make("+1280 Lv.", file);
        ASSERT_TRUE(label) << file;
        EXPECT_GT(label->contentSize().width, 60) << file;
    }
}

TEST_F(ArtTest, PackedPixelsEqualThePictureAndDamagedOnesAreIgnored) {
    constexpr std::string_view kChunks[] = {"lzPX", "lzFX"};
    const std::string damaged = testing::TempDir() + "damaged.png";
    Image packed;
    for (const char* folder : {"UI", "BattleGround", "Card/image", "Animation/BattleSequence"}) {
        const std::vector<std::string> pictures = files(folder, ".png");
        for (std::size_t i = 0; i < pictures.size(); i += 20) {
            auto image = readImage(pictures[i]);
            ASSERT_TRUE(image) << pictures[i];
            multiplyWithAlpha(*image);
            std::string content = *readFile(pictures[i]);
            const std::size_t chunk = std::min(content.find(kChunks[0]), content.find(kChunks[1]));
            ASSERT_NE(chunk, std::string::npos) << pictures[i];
            for (const int damage : {0, 1, 2}) {
                if (damage)  // 1 damages the chunk's first byte, 2 the packed pixels
                    content[chunk + 4 + (damage - 1) * 20] ^= 0x55;
                writeFile(damaged, content);
                ASSERT_TRUE(readMultiplied(damaged, packed)) << pictures[i];
                ASSERT_EQ(packed.width, image->width);
                const std::span pixels = std::span(packed.pixels).first(image->pixels.size());
                EXPECT_TRUE(damage == 2 || std::ranges::equal(image->pixels, pixels)) << pictures[i];
            }
        }
    }
}

TEST_F(ArtTest, FinerPicturesAreNotLarger) {
    for (const auto make : {+[] { return Sprite::fromFile("card_icon_h001.png"); },
                            +[] { return Ref<Sprite>(NineSlice::fromFile("card_icon_h001.png")); }}) {
        const Ref<Sprite> head = make();
        ASSERT_TRUE(head);
        EXPECT_EQ(head->contentSize(), (Size{114, 114}));
        EXPECT_EQ(head->texture()->width(), 228);
    }
}

// The edge's picture surrounds the whole card, but its `fullSize` is that of the plate at the card's foot.
TEST_F(ArtTest, ACardsEdgeIsLargerThanItsPlate) {
    ASSERT_TRUE(loadSheet("card_image_corner.plist"));
    const Frame* edge = frameByName("card_image_corner_Q5.png");
    ASSERT_TRUE(edge);
    EXPECT_EQ(edge->fullSize, (Size{408, 90}));
    EXPECT_GT(edge->pixels.height, 570);
    EXPECT_NEAR(edge->offset.y, 243, 1);
}

// The lute's tune on the home page begins its third beat with a G.
TEST_F(ArtTest, TheLuteIsInTune) {
    constexpr std::size_t kRate = 44100, kHeader = 44, kBeat = kRate * 60 / 98;
    constexpr double kNote = 783.99, kFifthOfASemitone = 1.0116;
    std::vector<std::int16_t> beat(2 * kBeat);  // stereo
    const std::string music = readFile(kArt + "Sound/home_music.wav").value_or("");
    ASSERT_GT(music.size(), kHeader + 6 * beat.size());
    std::memcpy(beat.data(), music.data() + kHeader + 4 * beat.size(), 2 * beat.size());
    const auto strength = [&](double frequency) {
        std::complex<double> sum;
        for (std::size_t i = 0; i < kBeat; ++i)
            sum += std::polar<double>(beat[2 * i],
                                      2 * std::numbers::pi * frequency * static_cast<double>(i) / kRate);
        return std::abs(sum);
    };
    EXPECT_GT(strength(kNote), 4 * strength(kNote * kFifthOfASemitone));
}
