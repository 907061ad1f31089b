/*
 * Adds reverberation to a stereo block from a mono input. Each frame passes through Smear and
 * enters four delay lines, whose dulled outputs are mixed and written back. Lines, filters and the
 * quiet count carry over between blocks; once that count exceeds the longest delay, a call without
 * input returns at once.
 */
#include "engine/sound/effects/Reverb.h"

#include "engine/maths/Filter.h"

namespace engine {

void Reverb::Process(std::span<const float> input, std::span<float> block, const Room& room) {
    const bool isFed = std::ranges::any_of(input, [](float sample) { return sample != 0; });
    if (!isFed && m_QuietFrames > k_Delays.back())
        return;
    m_QuietFrames = isFed ? 0 : m_QuietFrames + input.size();

    const float brightness = 1 - std::exp(-2 * std::numbers::pi_v<float> * std::max(room.cutoff, 100.0f) / k_MixRate);
    std::array<float, k_Delays.size()> kept;
    // Each pass through a line costs its share of the 60 dB: if the delay is a tenth of the decay,
    // that is 6 dB.
    for (size_t i = 0; i < kept.size(); ++i)
        kept[i] = DecibelsToGain(-60 * float(k_Delays[i]) / (std::max(room.decaySeconds, 0.1f) * k_MixRate));

    for (size_t frame = 0; frame < input.size(); ++frame) {
        const float fed = 0.5f * Smear(input[frame] + 1e-20f); // the bias keeps denormal numbers away
        float sum = 0;
        for (size_t i = 0; i < kept.size(); ++i)
            sum += m_Dulled[i] += brightness * (kept[i] * m_Lines[i].Read(k_Delays[i]) - m_Dulled[i]);
        // A Householder reflection mixes the lines and keeps their energy.
        for (size_t i = 0; i < kept.size(); ++i)
            m_Lines[i].Write(fed + m_Dulled[i] - sum / 2);

        const float left = m_Dulled[0] - m_Dulled[3], right = m_Dulled[1] - m_Dulled[2];
        block[frame * k_MixChannels] += left;
        block[frame * k_MixChannels + 1] += right;
        if (std::abs(left) > k_QuietSample)
            m_QuietFrames = 0;
    }
}

float Reverb::Smear(float sample) {
    constexpr float k_Feedback = 0.65f;
    for (size_t i = 0; i < m_Smears.size(); ++i) {
        const float earlier = m_Smears[i].Read(k_SmearDelays[i]);
        const float inner = sample + k_Feedback * earlier;
        m_Smears[i].Write(inner);
        // In one stage, an impulse of 1 comes out as -0.65 at once, as 0.5775 after the delay, and
        // then 0.65 times as strong with each further round.
        sample = earlier - k_Feedback * inner;
    }
    return sample;
}

} // namespace engine
