/*
 * Adds one waveform to a block of the mix. AddTo walks through the waveform at a pace set by pitch
 * and sample rate, takes each value from SampleAt and eases the gains towards those of the order.
 * The place is kept in the order itself, so a new order also moves the voice.
 */
#include "engine/sound/Voice.h"

namespace engine {

Voice::Voice(const VoiceOrder& order) : m_Order(order) {
    // A clip that plays from its beginning keeps its attack; a loop, or a start in mid-wave, is eased in.
    if (order.seconds == 0 && !order.loops)
        m_Gains = order.gains;
}

bool Voice::IsSilent() const {
    // Both must be zero: a voice that is about to fade in has gains of zero, but its order does
    // not.
    return m_Gains == m_Order.gains && std::ranges::max(m_Gains) == 0;
}

void Voice::AddTo(std::span<float> block) {
    const Waveform& waveform = *m_Order.waveform;
    // Waveform samples per mixed frame: for a waveform at half the mix rate and pitch 1 it is 0.5.
    const double step = static_cast<double>(m_Order.pitch) * waveform.sampleRate / k_MixRate;
    const bool muffled = m_Order.cutoff < k_OpenCutoff;
    m_LowPass.Tune(m_Order.cutoff, k_MixRate);

    double position = m_Order.seconds * waveform.sampleRate;
    for (size_t first = 0; first < block.size(); first += k_MixChannels, position += step) {
        const float dry = SampleAt(position);
        const float sample = muffled ? m_LowPass.Step(dry).low : dry;
        for (size_t channel = 0; channel < k_MixChannels; ++channel) {
            m_Gains[channel] = EaseGain(m_Gains[channel], m_Order.gains[channel]);
            block[first + channel] += m_Gains[channel] * sample;
        }
    }
    m_Order.seconds = position / waveform.sampleRate;
}

// A Catmull-Rom spline through the four nearest samples.
float Voice::SampleAt(double position) const {
    const std::vector<int16_t>& samples = m_Order.waveform->samples;
    const int64_t count = std::ssize(samples);
    const auto at = [&](int64_t index) -> float {
        if (index >= 0 && index < count)
            return samples[static_cast<size_t>(index)];
        // Past its edges a loop reads from its other end: of 100 samples, -1 is 99 and 101 is 1.
        return m_Order.loops ? samples[static_cast<size_t>((index + count) % count)] : 0;
    };

    const int64_t index = static_cast<int64_t>(position);
    const float t = static_cast<float>(position - static_cast<double>(index));
    const float a = at(index - 1), b = at(index), c = at(index + 1), d = at(index + 2);
    const float value = b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
    return value / 32768;
}

} // namespace engine
