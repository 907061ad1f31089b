// The sound of a room: four delay lines that feed each other, behind two all-passes that smear the attacks.
#pragma once

#include "engine/sound/SoundFormat.h"
#include "engine/sound/effects/DelayLine.h"

#include <array>
#include <span>

namespace engine {

struct Room {
    float decaySeconds = 1.5f; // until it is 60 dB softer
    float cutoff = 5000;       // Hz: what lies above dies sooner
};

class Reverb {
public:
    // Adds the room's answer to a mono signal to a stereo block. In silence it costs next to nothing.
    void Process(std::span<const float> input, std::span<float> block, const Room& room);

private:
    // In frames; primes, so that no two ring together.
    static constexpr std::array<size_t, 4> k_Delays{1493, 1987, 2539, 3181};
    static constexpr std::array<size_t, 2> k_SmearDelays{229, 617};

    float Smear(float sample);

    std::vector<DelayLine> m_Lines{k_Delays.begin(), k_Delays.end()};
    std::vector<DelayLine> m_Smears{k_SmearDelays.begin(), k_SmearDelays.end()};
    std::array<float, k_Delays.size()> m_Dulled{};
    size_t m_QuietFrames = SIZE_MAX / 2;
};

} // namespace engine
