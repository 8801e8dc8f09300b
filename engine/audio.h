// Music and sound effects by file name. Missing files are logged and silent, unknown ids ignored.
#pragma once

#include <string_view>

namespace engine {

class Audio {
public:
    virtual ~Audio() = default;

    // Opens the sound device if none is open yet. Without this call the first sound opens the device. Opening
    // may block for a while, so call `findDevice` while nothing on screen moves.
    virtual void findDevice() = 0;

    virtual void playMusic(std::string_view file, bool loops = true) = 0;
    virtual void preloadMusic(std::string_view file) = 0;  // the current music plays on
    virtual void stopMusic() = 0;
    virtual void pauseMusic() = 0;
    virtual void resumeMusic() = 0;
    virtual void rewindMusic() = 0;
    virtual bool isMusicPlaying() const = 0;
    virtual float musicVolume() const = 0;
    virtual void setMusicVolume(float volume) = 0;  // from 0 to 1

    // Returns an id for the calls below, or 0 if the effect can't be played.
    virtual int playEffect(std::string_view file, bool loops = false) = 0;
    virtual void stopEffect(int id) = 0;
    virtual void pauseEffect(int id) = 0;
    virtual void resumeEffect(int id) = 0;
    virtual void stopAllEffects() = 0;
    virtual void pauseAllEffects() = 0;
    virtual void resumeAllEffects() = 0;
    virtual void preloadEffect(std::string_view file) = 0;
    virtual void unloadEffect(std::string_view file) = 0;
    virtual float effectsVolume() const = 0;
    virtual void setEffectsVolume(float volume) = 0;

    // Releases everything; the next sound opens the device again.
    virtual void end() = 0;
};

Audio& audio();

}  // namespace engine
