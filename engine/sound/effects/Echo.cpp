/*
 * Feeds each channel's delay line with the input plus its own fading past, and counts the frames
 * since anything audible was stored, from which IsRinging tells whether an echo may still come.
 */
#include "engine/sound/effects/Echo.h"

#include <algorithm>

namespace engine {

void Echo::Process(std::span<float> block, float milliseconds, float decay, float wet) {
    const auto delay = size_t(std::clamp(milliseconds * k_MixRate / 1000, 1.0f, float(k_LongestDelay)));
    decay = std::clamp(decay, 0.0f, 0.95f);
    m_QuietFrames += block.size() / k_MixChannels;
    for (size_t i = 0; i < block.size(); ++i) {
        DelayLine& line = m_Lines[i % k_MixChannels];
        const float repetition = line.Read(delay);
        const float kept = block[i] + decay * repetition;
        const bool isHeard = std::abs(kept) > k_QuietSample;
        // What is too soft is stored as 0, so the echo ends instead of fading for ever.
        line.Write(isHeard ? kept : 0);
        if (isHeard)
            m_QuietFrames = 0;
        block[i] = wet * repetition;
    }
}

} // namespace engine
