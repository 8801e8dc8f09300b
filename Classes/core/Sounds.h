// The game's sounds. The table of animations ("perform.xml") names the sounds of skills.
#pragma once

extern bool g_play_sound;  // while false, no sound or music begins

// Ids in the table of sounds ("sound.xml").
enum Sound {
    kBattleMusic = 71,
    kTitleMusic = 72,
    kClickSound = 73,
    kWorkshopSound = 74,  // a page opens where heroes are trained, traded or decomposed
    kStrengthenedSound = 75,
    kGoldDropSound = 76,
    kFriendDrawSound = 77,
    kFlashSound = 78,
    kDrawSound = 79,
    kSoldSound = 80,
    kSkillUpSound = 81,
    kDoubleKillSound = 82,
    kFirstKillSound = 83,
    kThirdKillSound = 84,
    kSeventhKillSound = 85,
    kEleventhKillSound = 86,
    kHornSound = 87,
    kFifteenthKillSound = 88,
    kPerfectKillSound = 89,
    kDefeatJingle = 90,
    kVictoryJingle = 91,
    kCriticalSound = 94,
    kDodgeSound = 96,
    kDeathSound = 97,
    kDoorsSound = 109,
    kOpeningMusic = 110,
    kEvolvedSound = 111,
    kRewardSound = 112,
    kTickSound = 113,
    kLevelUpSound = 114,
};

void playSound(int id);
void stopSounds();         // except clicks, so that the button that ends a battle is heard
void playMusic(int id);    // looped; does nothing while any music is playing
void changeMusic(int id);  // looped; replaces any other music
void playJingle(int id);   // replaces the music; looped only if the table says so
inline void playClick() {
    playSound(kClickSound);
}
