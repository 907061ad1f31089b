// Replaces a stereo signal by its repetitions.
#pragma once

#include "engine/sound/SoundFormat.h"
#include "engine/sound/effects/DelayLine.h"

#include <array>
#include <span>

namespace engine {

class Echo {
public:
    // Each repetition has `decay` times the level of the one before, the first `wet` times that of the signal.
    void Process(std::span<float> block, float milliseconds, float decay, float wet);
    bool IsRinging() const { return m_QuietFrames < k_LongestDelay; }

private:
    static constexpr size_t k_LongestDelay = k_MixRate; // frames

    std::array<DelayLine, k_MixChannels> m_Lines{DelayLine(k_LongestDelay), DelayLine(k_LongestDelay)};
    size_t m_QuietFrames = k_LongestDelay;
};

} // namespace engine
