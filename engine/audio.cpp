// Music and sound effects through the mixer. Without a sound device everything behaves the same, in silence.
#include "engine/audio.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_mixer.h>
#include <dlfcn.h>

#include <algorithm>
#include <cstdint>
#include <fstream>
#include <memory>
#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/sound_output.h"

namespace engine {
namespace {

// Plays one piece of music and up to 24 effects at a time. Playing or preloading first goes
// through `open`, which tries the devices once and keeps the result until `end`. Effects stay
// loaded by name, and each one started gets a new id that `m_ids` ties to its mixer channel. Calls
// that break into a running wave go through `cut`, which warns `m_output`; the mixer passes it
// each finished block through `finishOutput`.
constexpr int kVoices = 24;

struct FreeMusic {
    void operator()(Mix_Music* music) const { Mix_FreeMusic(music); }
};
struct FreeChunk {
    void operator()(Mix_Chunk* chunk) const { Mix_FreeChunk(chunk); }
};

// Drops the fraction: a volume of 0.5 becomes 64 of the mixer's 128. The setters clamp to 0 to 1
// beforehand.
int toMixer(float volume) {
    return static_cast<int>(volume * MIX_MAX_VOLUME);
}

// Checks the header of a wave file, since the mixer doesn't: a damaged file could crash the game, or become
// hours of sound and gigabytes of memory. The readers of other formats check their own headers.
bool isSound(const std::string& path) {
    constexpr std::size_t kHead = 4096;
    // Filled with zeros, so the fixed offsets below can be read even if the file is shorter than
    // the buffer.
    std::string head(kHead, '\0');
    std::ifstream file(path, std::ios::binary);
    file.read(head.data(), kHead);
    // Any other format passes if at least one byte was read; a file that is missing or empty gives
    // 0 and fails.
    if (!head.starts_with("RIFF"))
        return file.gcount() > 0;
    const std::size_t format = head.find("fmt ");
    // The last byte read below is `format + 23`, which must lie inside the buffer. If nothing was
    // found, `format` is the largest possible number and fails here, too.
    if (format > kHead - 24)
        return false;
    // Reads a little-endian number from its last byte to its first: the bytes 44 AC 00 00 give
    // 0xAC44, a rate of 44100.
    const auto number = [&](std::size_t at, std::size_t size) {
        std::uint32_t value = 0;
        while (size-- > 0)
            value = value << 8 | static_cast<std::uint8_t>(head[format + at + size]);
        return value;
    };
    // Offsets count from the "f" of "fmt ": four bytes of name, four of length and two of format
    // code come before the channels at 10.
    const std::uint32_t channels = number(10, 2), rate = number(12, 4), bits = number(22, 2);
    // The size of one frame must agree with the other fields: stereo with 16 bits needs 2 * 16 / 8
    // = 4 bytes.
    return (channels == 1 || channels == 2) && rate >= 4000 && rate <= 200'000 &&
           (bits == 8 || bits == 16 || bits == 24 || bits == 32) && number(20, 2) == channels * bits / 8;
}

// Replaces the sound library's error handler, which prints eight lines when there is no sound card.
void ignoreErrors(const char*, int, const char*, int, const char*, ...) {}
// Looks the function up while running, so the game neither links to that library nor needs it: if
// it isn't loaded, nothing happens.
void silenceSoundSystem() {
    using SetListener = int (*)(decltype(&ignoreErrors));
    if (const auto set = reinterpret_cast<SetListener>(dlsym(RTLD_DEFAULT, "snd_lib_error_set_handler")))
        set(ignoreErrors);
}

// The mixer calls this on its audio thread with a size in bytes. A block of 1024 stereo frames is
// 8192 bytes, so 2048 floats.
void finishOutput(void* output, std::uint8_t* stream, int size) {
    static_cast<SoundOutput*>(output)->process(
        {reinterpret_cast<float*>(stream), static_cast<std::size_t>(size) / sizeof(float)});
}

class MixerAudio : public Audio {
public:
    void findDevice() override {
        if (m_open && !m_silent)
            return;
        // Both values are taken before `end` halts the music. On the new device the music starts
        // again from its beginning.
        const bool playsMusic = m_open && Mix_PlayingMusic();
        const std::string music = m_musicPath;
        end();
        if (open() && playsMusic)
            playMusic(music, m_musicLoops);
    }

    void playMusic(std::string_view file, bool loops) override {
        m_musicLoops = loops;
        if (!open())
            return;
        m_output.expectStep();
        const std::string path = fullPath(file);
        // Music that is already loaded is only started again, without reading its file.
        if (!m_music || path != m_musicPath) {
            Mix_HaltMusic();
            m_music = path == m_nextPath ? std::move(m_next) : loadMusic(path);
            m_musicPath = path;
            // `m_next` may have been moved out just now. If its path stayed, a later request for
            // the same file would take the empty pointer instead of loading.
            m_nextPath.clear();
        }
        // After a failed load `m_music` is empty, so the next call for the same file tries to load
        // it again.
        if (!m_music) {
            logWarning("music %s: cannot be played", file);
            return;
        }
        Mix_PlayMusic(m_music.get(), loops ? -1 : 0);
    }
    void preloadMusic(std::string_view file) override {
        if (!open())
            return;
        m_nextPath = fullPath(file);
        m_next = loadMusic(m_nextPath);
    }
    void stopMusic() override { cut(Mix_HaltMusic); }
    void pauseMusic() override { cut(Mix_PauseMusic); }
    void resumeMusic() override { cut(Mix_ResumeMusic); }
    void rewindMusic() override { cut(Mix_RewindMusic); }
    bool isMusicPlaying() const override { return m_open && Mix_PlayingMusic() && !Mix_PausedMusic(); }
    float musicVolume() const override { return m_musicVolume; }
    void setMusicVolume(float volume) override {
        m_musicVolume = std::clamp(volume, 0.0f, 1.0f);
        cut([this] { Mix_VolumeMusic(toMixer(m_musicVolume)); });
    }

    int playEffect(std::string_view file, bool loops) override {
        Mix_Chunk* chunk = load(file);
        // -1 lets the mixer pick a free channel; if all are busy it returns -1, and the caller
        // gets 0.
        const int voice = chunk ? Mix_PlayChannel(-1, chunk, loops ? -1 : 0) : -1;
        if (voice < 0)
            return 0;
        // Overwrites the id of the effect that had this channel before. If effect 5 has finished
        // and effect 9 now uses its channel, `stopEffect(5)` finds nothing and effect 9 plays on.
        m_ids[voice] = ++m_lastId;
        return m_lastId;
    }
    void stopEffect(int id) override {
        withVoice(id, [](int voice) { Mix_HaltChannel(voice); });
    }
    void pauseEffect(int id) override {
        withVoice(id, [](int voice) { Mix_Pause(voice); });
    }
    void resumeEffect(int id) override {
        withVoice(id, [](int voice) { Mix_Resume(voice); });
    }
    void stopAllEffects() override {
        cut([] { Mix_HaltChannel(-1); });
    }
    void pauseAllEffects() override {
        cut([] { Mix_Pause(-1); });
    }
    void resumeAllEffects() override {
        cut([] { Mix_Resume(-1); });
    }
    void preloadEffect(std::string_view file) override { load(file); }
    void unloadEffect(std::string_view file) override {
        const auto chunk = m_chunks.find(std::string(file));
        if (chunk != m_chunks.end())
            m_chunks.erase(chunk);  // the mixer stops the channels that play the effect
    }
    float effectsVolume() const override { return m_effectsVolume; }
    void setEffectsVolume(float volume) override {
        m_effectsVolume = std::clamp(volume, 0.0f, 1.0f);
        cut([this] { Mix_Volume(-1, toMixer(m_effectsVolume)); });
    }

    void end() override {
        // Reset even if nothing is open, so that the next sound tries the devices again after a
        // failure.
        m_isTried = false;
        if (!m_open)
            return;
        // Undoes `openDevice` in reverse: sounds stop and are freed while the mixer is still open,
        // then the mixer closes, then SDL's audio. The volumes are kept for the next `open`.
        Mix_HaltMusic();
        Mix_HaltChannel(-1);
        m_music.reset();
        m_next.reset();
        m_nextPath.clear();
        m_chunks.clear();
        Mix_CloseAudio();
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        m_open = m_silent = false;
    }

private:
    using Music = std::unique_ptr<Mix_Music, FreeMusic>;
    static Music loadMusic(const std::string& path) {
        return Music(isSound(path) ? Mix_LoadMUS(path.c_str()) : nullptr);
    }

    // Opens the sound device, or the silent driver if there is no device or a phone call holds it.
    bool open() {
        // Later calls return the first result, so a failed start isn't repeated with every sound.
        if (std::exchange(m_isTried, true))
            return m_open;
        silenceSoundSystem();
        m_silent = !openDevice(nullptr);
        if (m_silent)
            logInfo("no sound device, so the game is silent: %s", SDL_GetError());
        m_open = !m_silent || openDevice("dummy");
        if (m_open) {
            // Sized by the number of channels that the mixer really gave; 0 marks a channel
            // without an effect. Volumes set while the device was closed were only stored, so they
            // are applied here.
            m_ids.assign(Mix_AllocateChannels(kVoices), 0);
            Mix_Volume(-1, toMixer(m_effectsVolume));
            Mix_VolumeMusic(toMixer(m_musicVolume));
        }
        return m_open;
    }

    bool openDevice(const char* driver) {
        // Null clears the hint and lets SDL choose. Otherwise the "dummy" of an earlier silent
        // start would still hold when `findDevice` looks for a real device.
        SDL_SetHint(SDL_HINT_AUDIODRIVER, driver);
        if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0)
            return false;
        // The final 0 allows no change of format: SDL converts for the device if needed, and
        // `finishOutput` can count on stereo floats.
        if (Mix_OpenAudioDevice(44100, AUDIO_F32SYS, 2, 1024, nullptr, 0) == 0) {
            Mix_SetPostMix(finishOutput, &m_output);
            return true;
        }
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        return false;
    }

    Mix_Chunk* load(std::string_view file) {
        if (file.empty() || !open())
            return nullptr;
        // The same name may now mean another file, so all loaded effects are dropped when the
        // version has changed.
        if (const int version = filesVersion(); std::exchange(m_filesVersion, version) != version)
            m_chunks.clear();
        if (const auto known = m_chunks.find(std::string(file)); known != m_chunks.end())
            return known->second.get();
        // The entry is made before loading, so a file that can't be played stays known as null. It
        // isn't read or logged again until the effects are cleared or it is unloaded.
        auto& chunk = m_chunks[std::string(file)];
        const std::string path = fullPath(file);
        chunk.reset(isSound(path) ? Mix_LoadWAV(path.c_str()) : nullptr);
        if (!chunk)
            logWarning("sound %s: cannot be played", file);
        return chunk.get();
    }

    // Runs a call that stops, resumes or changes sounds in the middle of a wave, which would click:
    // `m_output` smooths the step.
    template <class Call>
    void cut(Call call) {
        if (!m_open)
            return;
        m_output.expectStep();
        call();
    }

    template <class Use>
    void withVoice(int id, Use use) {
        // Ids start at 1. An id of 0 must stop here, since it would match every channel that
        // hasn't played yet.
        if (!m_open || id <= 0)
            return;
        for (std::size_t voice = 0; voice < m_ids.size(); ++voice)
            if (m_ids[voice] == id)
                cut([&] { use(static_cast<int>(voice)); });
    }

    SoundOutput m_output;
    bool m_isTried = false, m_open = false, m_silent = false;
    float m_musicVolume = 1, m_effectsVolume = 1;
    Music m_music, m_next;  // `m_next` is preloaded
    std::string m_musicPath, m_nextPath;
    bool m_musicLoops = true;
    std::unordered_map<std::string, std::unique_ptr<Mix_Chunk, FreeChunk>> m_chunks;
    std::vector<int> m_ids;  // the effects' ids, by mixer channel
    int m_lastId = 0;
    int m_filesVersion = 0;  // `filesVersion()` when the effects were read
};

}  // namespace

Audio& audio() {
    // Never destroyed, because the mixer's thread holds a pointer to `m_output` and may still use
    // it while the process ends.
    static auto* instance = new MixerAudio;
    return *instance;
}

}  // namespace engine
