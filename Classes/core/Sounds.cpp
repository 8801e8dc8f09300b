// Sounds by number; unknown ones are silent.
#include "Classes/core/Sounds.h"

#include "engine/audio.h"
#include "share/include/SoundConfig.h"

bool g_play_sound = true;

void playSound(int id) {
    const S_Sound* sound = g_play_sound ? SoundConfig::GetInstance()->FindConfig(id) : nullptr;
    if (sound)
        engine::audio().playEffect(sound->filename);
}

void playMusic(int id) {
    if (!engine::audio().isMusicPlaying())
        changeMusic(id);
}

void changeMusic(int id) {
    const S_Sound* sound = g_play_sound ? SoundConfig::GetInstance()->FindConfig(id) : nullptr;
    if (sound)
        engine::audio().playMusic(sound->filename);
}
