// The game's sounds, by their numbers in the table of sounds.
#pragma once

extern bool g_play_sound;  // the player's switch

inline constexpr int kTitleMusic = 72, kClickSound = 73, kWorkshopSound = 74;

void playSound(int id);
void playMusic(int id);    // for ever; unless some is playing
void changeMusic(int id);  // for ever, in place of what is playing
void playJingle(int id);   // in place of the music; again and again only if the table says so
inline void playClick() {
    playSound(kClickSound);
}
