// A developer test of music and sounds.
#include "Classes/screens/developer/TechDemoAudioScene.h"

#include "engine/audio.h"
#include "engine/director.h"
#include "engine/settings.h"
#include "engine/touch.h"
#include "share/include/client_res_config.h"

namespace {

// Turns a table of captions and functions into a scrolling menu, one item for each audio call. The
// items share one sound id, which the play items write and the stop, pause and resume items read.
// The scene sets its own volumes on entry and replaces them on exit.
constexpr const char* kEffect = "effect2.ogg";
constexpr float kLine = 40, kStep = 0.1f;

// `work` gets the scene's sound id by reference, so a plain function without captures can still
// store the id of a started effect or use the stored one. Only the effect started last can be
// reached by id.
struct Line {
    const char* text;
    void (*work)(int& sound);
};

std::string music() {
    return client_res_config::GetInstance()->FindByKey("background_mp3");
}

constexpr Line kActions[] = {
    {"play background music", [](int&) { audio().playMusic(music()); }},
    {"stop background music", [](int&) { audio().stopMusic(); }},
    {"pause background music", [](int&) { audio().pauseMusic(); }},
    {"resume background music", [](int&) { audio().resumeMusic(); }},
    {"rewind background music", [](int&) { audio().rewindMusic(); }},
    {"is background music playing", [](int&) { audio().isMusicPlaying(); }},
    {"play effect", [](int& sound) { sound = audio().playEffect(kEffect); }},
    {"play effect repeatly", [](int& sound) { sound = audio().playEffect(kEffect, true); }},
    {"stop effect", [](int& sound) { audio().stopEffect(sound); }},
    {"unload effect", [](int&) { audio().unloadEffect(kEffect); }},
    {"add background music volume", [](int&) { audio().setMusicVolume(audio().musicVolume() + kStep); }},
    {"sub background music volume", [](int&) { audio().setMusicVolume(audio().musicVolume() - kStep); }},
    {"add effects volume", [](int&) { audio().setEffectsVolume(audio().effectsVolume() + kStep); }},
    {"sub effects volume", [](int&) { audio().setEffectsVolume(audio().effectsVolume() - kStep); }},
    {"pause effect", [](int& sound) { audio().pauseEffect(sound); }},
    {"resume effect", [](int& sound) { audio().resumeEffect(sound); }},
    {"pause all effects", [](int&) { audio().pauseAllEffects(); }},
    {"resume all effects", [](int&) { audio().resumeAllEffects(); }},
    {"stop all effects", [](int&) { audio().stopAllEffects(); }}};

}  // namespace

bool TechDemoAudioScene::init() {
    const Size window = director().designSize();
    m_itemMenu = create<Menu>();
    float y = window.height;
    for (const Line& action : kActions) {
        // `action` may be captured by reference because it is an element of the static table,
        // which outlives the menu.
        const auto item = MenuItem::make(TextLabel::make(action.text, "Arial", 24),
                                         [this, &action](MenuItem&) { action.work(m_soundId); });
        // `y` drops before each use, so the first line stands 40 below the top and the 19th 760
        // below it.
        item->setPosition(window.width / 2, y -= kLine);
        m_itemMenu->addChild(item);
    }
    addChild(m_itemMenu);
    listenToTouches(0, false);
    audio().preloadMusic(music());
    audio().preloadEffect(kEffect);
    // Half volume leaves five steps of 0.1 in either direction.
    audio().setEffectsVolume(0.5f);
    audio().setMusicVolume(0.5f);
    return true;
}

// Restores the volumes that the player's settings ask for.
void TechDemoAudioScene::onExit() {
    audio().end();
    // The settings only know on and off, so the volume becomes 1 or 0. A setting that isn't stored
    // counts as on.
    audio().setMusicVolume(settings().getBool("BackgroundMusic", true) ? 1 : 0);
    audio().setEffectsVolume(settings().getBool("GameSoundEffect", true) ? 1 : 0);
    Layer::onExit();
}

bool TechDemoAudioScene::touchBegan(Touch& touch) {
    m_beginPos = touch.point();
    return true;
}

void TechDemoAudioScene::touchMoved(Touch& touch) {
    // The furthest the menu may move up. 19 actions give 20 * 40 = 800, so a height of 640 allows
    // 160, and the last line then stands 40 above the bottom edge.
    const float most = (std::size(kActions) + 1) * kLine - director().designSize().height;
    const float y = m_itemMenu->position().y + touch.point().y - m_beginPos.y;
    // At either limit `m_beginPos` stays as it was, so the menu follows again only when the finger
    // has come back past that point. Within the limits it is renewed with each move, since `y`
    // adds only the way since the last one.
    if (y < 0)
        return m_itemMenu->setPosition(0, 0);
    if (y > most)
        return m_itemMenu->setPosition(0, most);
    m_itemMenu->setPositionY(y);
    m_beginPos = touch.point();
}
