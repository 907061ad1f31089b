/*
 * Processes what voices and other buses have added to Input, one block at a time. Drain runs the
 * block through the effects in a fixed order, scales it with the fader, adds it to the output and
 * the send, and clears it, since the next block is again built up by adding. Gains, filters and
 * delay lines carry over between blocks.
 */
#include "engine/sound/mixing/BusStrip.h"

namespace engine {

namespace {

float FaderGain(float decibels) {
    return decibels > k_SilentDecibels ? DecibelsToGain(decibels) : 0;
}

} // namespace

BusStrip::BusStrip(Wiring wiring) : m_Wiring(std::move(wiring)) {
    // A bus that feeds no other has depth 0; one that feeds buses of depth 0 and 1 gets 2. The fed
    // buses must exist first, so the wiring cannot form a loop.
    for (const auto& fed : {m_Wiring.output, m_Wiring.send})
        if (fed)
            m_Depth = std::max(m_Depth, fed->m_Depth + 1);
    if (m_Wiring.hasEcho)
        m_Echo.emplace();
    if (m_Wiring.hasPitchShifter)
        m_PitchShifter.emplace();
    for (Filter& filter : m_Dip)
        filter.Tune(m_Wiring.dipCentre, k_MixRate, 1.2f); // about an octave
}

BusStrip* BusStrip::ActiveSend() const {
    // A send that is turned down stays active until its eased gain is 0, so it fades instead of
    // breaking off.
    return sendLevel > k_SilentDecibels || m_SendGain > 0 ? m_Wiring.send.get() : nullptr;
}

float BusStrip::GainToOutput() const {
    return FaderGain(volume) * (Output() ? Output()->GainToOutput() : 1);
}

void BusStrip::Drain(std::span<float> output, std::span<float> send, uint64_t frame) {
    const float gain = FaderGain(volume), sendGain = FaderGain(sendLevel);
    if (frame != m_NextFrame) {
        // The bus has rested: there is nothing to ease from.
        m_Gain = gain;
        m_SendGain = sendGain;
        // The dip is left out because it is tuned only in the constructor; these two are tuned
        // anew in Filtrate.
        m_LowPass = m_HighPass = {};
    }
    m_NextFrame = frame + output.size() / k_MixChannels;

    const std::span<float> block = Input(output.size());
    Distort(block);
    if (m_PitchShifter && pitch != 1)
        m_PitchShifter->Process(block, pitch, pitchWindow);
    Filtrate(block);
    if (m_Echo)
        m_Echo->Process(block, echoDelay, echoDecay, echoWet);

    for (size_t first = 0; first < block.size(); first += k_MixChannels) {
        m_Gain = EaseGain(m_Gain, gain);
        // The block itself is scaled, so the send is taken after the fader: gains of 0.5 and 0.5
        // send 0.25 of the signal.
        for (size_t i = first; i < first + k_MixChannels; ++i)
            output[i] += block[i] *= m_Gain;
    }
    for (size_t first = 0; first < send.size(); first += k_MixChannels) {
        m_SendGain = EaseGain(m_SendGain, sendGain);
        for (size_t i = first; i < first + k_MixChannels; ++i)
            send[i] += m_SendGain * block[i];
    }
    std::ranges::fill(block, 0.0f);
}

// The wave shaper (1 + k)x / (1 + k|x|), which is the identity at k = 0.
void BusStrip::Distort(std::span<float> block) const {
    const float amount = std::clamp(distortion.load(), 0.0f, 0.99f);
    // At an amount of 0.5, k is 2: a sample of 0.5 becomes 0.75, while 1 stays 1. The limit of
    // 0.99 keeps the divisor above zero.
    const float k = 2 * amount / (1 - amount);
    if (k > 0)
        for (float& sample : block)
            sample = (1 + k) * sample / (1 + k * std::abs(sample));
}

void BusStrip::Filtrate(std::span<float> block) {
    // Read once, so that the tests and the tuning use the same values even if a control changes in
    // between.
    const float highest = lowPass, lowest = highPass;
    const float taken = 1 - DecibelsToGain(m_Wiring.dip);
    for (size_t channel = 0; channel < k_MixChannels; ++channel) {
        for (size_t i = channel; taken > 0 && i < block.size(); i += k_MixChannels)
            block[i] -= taken * m_Dip[channel].Step(block[i]).band;
        if (highest < k_OpenCutoff) {
            m_LowPass[channel].Tune(highest, k_MixRate);
            for (size_t i = channel; i < block.size(); i += k_MixChannels)
                block[i] = m_LowPass[channel].Step(block[i]).low;
        } else {
            m_LowPass[channel].Settle(block[block.size() - k_MixChannels + channel]);
        }
        if (lowest > 0) {
            m_HighPass[channel].Tune(lowest, k_MixRate);
            for (size_t i = channel; i < block.size(); i += k_MixChannels)
                block[i] = m_HighPass[channel].Step(block[i]).high;
        }
    }
}

} // namespace engine
