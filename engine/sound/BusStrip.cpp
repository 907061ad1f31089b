/*
 * Shapes, filters and fades the block summed in a bus's input, then adds it to the output it is
 * given. Gain and filter state carry over between blocks that follow each other without a gap.
 */
#include "engine/sound/BusStrip.h"

namespace engine {

BusStrip::BusStrip(std::shared_ptr<BusStrip> output)
    : m_Output(std::move(output)), m_Depth(m_Output ? m_Output->m_Depth + 1 : 0) {}

void BusStrip::Drain(std::span<float> output, uint64_t frame) {
    const float target = decibels > k_SilentDecibels ? DecibelsToGain(decibels) : 0;
    if (frame != m_NextFrame) {
        // The bus has rested: there is nothing to ease from.
        m_Gain = target;
        m_LowPass = {};
    }
    m_NextFrame = frame + output.size() / k_MixChannels;

    // The wave shaper (1 + k)x / (1 + k|x|), which is the identity at k = 0.
    const float amount = std::clamp(distortion.load(), 0.0f, 0.99f);
    // An amount of 0.5 gives k = 2, which lifts a sample of 0.5 to 1.5 / 2 = 0.75. The cap at 0.99
    // keeps the divisor above zero.
    const float k = 2 * amount / (1 - amount);
    const bool muffled = cutoff < k_OpenCutoff;
    for (Filter& filter : m_LowPass)
        filter.Tune(cutoff, k_MixRate);

    for (size_t first = 0; first < output.size(); first += k_MixChannels) {
        m_Gain = EaseGain(m_Gain, target);
        for (size_t channel = 0; channel < k_MixChannels; ++channel) {
            const float input = std::exchange(m_Input[first + channel], 0.0f);
            const float shaped = (1 + k) * input / (1 + k * std::abs(input));
            // Stepped even while unused, so that the filter has current state when the cutoff
            // drops.
            const float filtered = m_LowPass[channel].Step(shaped).low;
            output[first + channel] += m_Gain * (muffled ? filtered : shaped);
        }
    }
}

} // namespace engine
