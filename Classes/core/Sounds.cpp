// Plays sounds by their numbers. An unknown number plays nothing.
#include "Classes/core/Sounds.h"

#include <array>
#include <cmath>
#include <map>
#include <utility>

#include "engine/audio.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "share/include/SoundConfig.h"

bool g_play_sound = true;

namespace {

int currentMusic = 0;
std::array<int, 32> latestEffects;  // the latest sounds except clicks; some may have ended
std::size_t effectCount = 0;

const S_Sound* soundOf(int id) {
    if (!g_play_sound)
        return nullptr;
    const S_Sound* sound = SoundConfig::GetInstance()->FindConfig(id);
    if (!sound && id > 0)  // 0 means no sound
        engine::logWarning("sound.xml has no sound %d", id);
    return sound;
}

// Whether the same sound began a few frames ago: playing it twice would only make it louder, and hollow.
bool hasJustBegun(int id) {
    constexpr double kTogether = 0.04;  // seconds
    static std::map<int, double> begins;
    const double now = engine::steadySeconds();
    const auto [last, isFirst] = begins.try_emplace(id, now);
    if (!isFirst && std::abs(now - last->second) < kTogether)
        return true;
    last->second = now;
    return false;
}

}  // namespace

void playSound(int id) {
    const S_Sound* sound = soundOf(id);
    if (!sound || hasJustBegun(id))
        return;
    const int effect = engine::audio().playEffect(sound->filename);
    if (id != kClickSound)
        latestEffects[effectCount++ % latestEffects.size()] = effect;
}

void stopSounds() {
    for (const int effect : latestEffects)
        engine::audio().stopEffect(effect);
}

void playMusic(int id) {
    if (!engine::audio().isMusicPlaying())
        changeMusic(id);
}

// If this music is playing already, it goes on instead of starting anew.
void changeMusic(int id) {
    const bool isSame = std::exchange(currentMusic, id) == id && engine::audio().isMusicPlaying();
    if (const S_Sound* const sound = isSame ? nullptr : soundOf(id))
        engine::audio().playMusic(sound->filename);
}

void playJingle(int id) {
    currentMusic = id;
    if (const S_Sound* sound = soundOf(id))
        engine::audio().playMusic(sound->filename, sound->repeat != 0);
}
