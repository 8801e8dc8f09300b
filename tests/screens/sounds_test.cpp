// What a press sounds like: one click, the sound that the button makes instead, or nothing.
#include "Classes/core/Sounds.h"
#include "engine/base/log.h"
#include "share/include/SoundConfig.h"
#include "tests/support/screen_test.h"

namespace {

class SoundsTest : public ScreenTest {
protected:
    // Without a table of sounds, the client logs the number of each sound that it should play.
    SoundsTest() {
        SoundConfig::ReleaseInstance();
        engine::setLogSink([this](engine::LogLevel, std::string_view line) {
            constexpr std::string_view kMissing = "sound.xml has no sound ";
            if (!line.starts_with(kMissing))
                return;
            const int sound = std::atoi(line.data() + kMissing.size());
            if (sound != kTitleMusic)  // the next page's
                m_heard.emplace(engine::steadySeconds(), sound);
        });
    }
    ~SoundsTest() override { engine::setLogSink({}); }

    std::vector<int> tap(engine::Point place) {
        m_heard.clear();
        fingers::tap(place);
        play(0.2);
        std::vector<int> sounds;
        for (const auto& [moment, sound] : m_heard)
            sounds.push_back(sound);
        return sounds;
    }

private:
    TableSet m_tables{gameTables()};
    TableSet::Use m_use{m_tables};
    std::set<std::pair<double, int>> m_heard;  // by moment: what begins twice at once is heard once
};

TEST_F(SoundsTest, APressIsHeardOnce) {
    const struct {
        const char* what;
        SCENE_ID page;
        engine::Point place;
        std::vector<int> sounds;
    } presses[] = {
        {"a button", SCENE_STORE, {518, 173}, {kClickSound}},
        {"a silent tab", SCENE_STORE, {397, 848}, {}},
        {"a row", SCENE_MY_CARDS, {300, 780}, {kClickSound}},
        {"a row's picture, which is a button too", SCENE_MY_CARDS, {89, 825}, {kClickSound}},
        {"a row's button for training", SCENE_MY_CARDS, {479, 793}, {kWorkshopSound}},
        {"a hero's head", SCENE_CARD_TRAIN, {200, 850}, {kClickSound}},
        {"a button that opens a box, which clicks too", SCENE_HOME, {184, 916}, {kClickSound}},
        {"a hero of the home page", SCENE_HOME, {320, 560}, {kClickSound}},
        {"Fight", SCENE_FORMATION, {320, 66}, {kHornSound}},
        {"a search", SCENE_EXPLORE, {320, 156}, {kClickSound, kDoorsSound}},
    };
    for (const auto& [what, page, place, sounds] : presses) {
        show(page);
        EXPECT_EQ(tap(place), sounds) << what;
    }
}

}  // namespace
