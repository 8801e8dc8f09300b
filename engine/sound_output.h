// The last step between the mixer and the loudspeaker: keeps loud moments from crackling and stopped sounds
// from clicking. Stereo.
#pragma once

#include <array>
#include <atomic>
#include <span>

namespace engine {

class SoundOutput {
public:
    // Call this before sounds stop, pause, resume or change their volume in the middle of a wave.
    void expectStep() { m_expected = 2; }  // 2, since one more buffer may be filled before the step

    void process(std::span<float> samples);

private:
    void smoothStep(std::span<float> samples);
    void limit(std::span<float> samples);

    std::atomic<int> m_expected = 0;            // how many of the next buffers may begin with a step
    std::array<float, 2> m_next{}, m_offset{};  // the samples expected next; what is left of the step
    float m_gain = 1;
};

}  // namespace engine
