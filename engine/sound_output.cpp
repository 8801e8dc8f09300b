// Smooths what the mixer gives before it is played.
#include "engine/sound_output.h"

#include <algorithm>
#include <cmath>

namespace engine {

void SoundOutput::process(std::span<float> samples) {
    if (samples.size() < 4)
        return;
    smoothStep(samples);
    limit(samples);
}

// After `expectStep`, a buffer begins at the level where the previous buffer ended, and fades from this level
// to the mixer's samples: a sudden step would click.
void SoundOutput::smoothStep(std::span<float> samples) {
    constexpr float kFade = 0.99f;  // the part of the step that is left one sample later
    if (m_expected > 0) {
        --m_expected;
        for (std::size_t side = 0; side < 2; ++side)
            m_offset[side] = m_next[side] - samples[side];
    }
    for (std::size_t i = 0; i < samples.size(); ++i) {
        samples[i] += m_offset[i % 2];
        m_offset[i % 2] *= kFade;
    }
    const std::size_t last = samples.size() - 2;
    for (std::size_t side = 0; side < 2; ++side)
        m_next[side] = 2 * samples[last + side] - samples[last - 2 + side];
}

// Many effects at once can exceed the range. Clipping would crackle, so everything is softer for a moment.
void SoundOutput::limit(std::span<float> samples) {
    // `kAttack` and `kRecovery` count the samples of one channel.
    constexpr float kHighest = 0.95f, kAttack = 32, kRecovery = 8800;
    float peak = kHighest;
    for (const float sample : samples)
        peak = std::max(peak, std::abs(sample));
    const float before = m_gain, frames = static_cast<float>(samples.size()) / 2;
    m_gain = std::min(kHighest / peak, before + (1 - before) * std::min(1.0f, frames / kRecovery));
    const float change = m_gain < before ? std::min(kAttack, frames) : frames;
    for (std::size_t i = 0; i < samples.size(); ++i) {
        const float part = std::min(1.0f, static_cast<float>(i / 2 + 1) / change);
        samples[i] = std::clamp(samples[i] * (before + (m_gain - before) * part), -1.0f, 1.0f);
    }
}

}  // namespace engine
