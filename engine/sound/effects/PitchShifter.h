// Changes the pitch of a stereo signal and keeps its length: two heads slide along its past and take turns.
#pragma once

#include "engine/sound/SoundFormat.h"
#include "engine/sound/effects/DelayLine.h"

#include <array>
#include <span>

namespace engine {

class PitchShifter {
public:
    // A longer window, in frames, is smoother and blurs more.
    void Process(std::span<float> block, float pitch, float window);

private:
    static constexpr size_t k_LongestWindow = 4000;

    std::array<DelayLine, k_MixChannels> m_Lines{DelayLine(k_LongestWindow + 2), DelayLine(k_LongestWindow + 2)};
    float m_Phase = 0; // how far back the first head is, as a share of the window
};

} // namespace engine
