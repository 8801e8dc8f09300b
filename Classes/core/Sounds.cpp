// Sounds by number; unknown ones are silent.
#include "Classes/core/Sounds.h"

#include <cmath>
#include <map>
#include <utility>

#include "engine/audio.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "share/include/SoundConfig.h"

bool g_play_sound = true;

namespace {

int playing = 0;  // the music

const S_Sound* soundOf(int id) {
    if (!g_play_sound)
        return nullptr;
    const S_Sound* sound = SoundConfig::GetInstance()->FindConfig(id);
    if (!sound && id > 0)  // 0 stands for none
        engine::logWarning("sound.xml has no sound %d", id);
    return sound;
}

// The same sound several times in one frame is only louder.
bool isPlayedAlready(int id) {
    constexpr double kFrame = 0.01;
    static std::map<int, double> times;
    const double now = engine::steadySeconds();
    const auto [last, isFirst] = times.try_emplace(id, now);
    return !isFirst && std::abs(now - std::exchange(last->second, now)) < kFrame;
}

}  // namespace

void playSound(int id) {
    const S_Sound* sound = soundOf(id);
    if (sound && !isPlayedAlready(id))
        engine::audio().playEffect(sound->filename);
}

void playMusic(int id) {
    if (!engine::audio().isMusicPlaying())
        changeMusic(id);
}

// What plays already goes on.
void changeMusic(int id) {
    const S_Sound* sound = soundOf(id);
    if (sound && !(engine::audio().isMusicPlaying() && std::exchange(playing, id) == id))
        engine::audio().playMusic(sound->filename);
    playing = id;
}

void playJingle(int id) {
    playing = id;
    if (const S_Sound* sound = soundOf(id))
        engine::audio().playMusic(sound->filename, sound->repeat != 0);
}
