// The game's sounds. What a skill sounds like is found in the tables by its animations ("perform.xml").
#pragma once

extern bool g_play_sound;  // the player's switch

// By their numbers in the table of sounds ("sound.xml").
enum Sound {
    kBattleMusic = 71,
    kTitleMusic = 72,
    kClickSound = 73,
    kWorkshopSound = 74,  // a page opens on which heroes are improved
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
void playMusic(int id);    // again and again, unless music is playing
void changeMusic(int id);  // again and again, in place of other music
void playJingle(int id);   // in place of the music; again and again only if the table says so
inline void playClick() {
    playSound(kClickSound);
}
