/*
 * Plays one waveform from a given moment of the sound clock. AddTo finds which part of the block
 * the voice covers, lets Resample fill a buffer for it, filters that, and has Spread add it to
 * both channels. m_Position and m_Gains carry over, so blocks must be mixed in order and each only
 * once. A new order changes pitch, gains and end, but not the place.
 */
#include "engine/sound/mixing/Voice.h"

namespace engine {

Voice::Voice(const VoiceOrder& order, uint64_t frame)
    : m_Order(order), m_StartFrame(order.startFrame.value_or(frame)),
      m_Position(order.seconds * order.waveform->sampleRate) {
    // A voice that should have begun earlier catches up: 100 frames late at a step of 0.5, it
    // begins 50 samples further on.
    if (m_StartFrame < frame)
        m_Position += double(frame - m_StartFrame) * Step();
}

void Voice::AddTo(std::span<float> block, std::span<float> reverb, uint64_t frame) {
    const size_t frames = block.size() / k_MixChannels;
    // Clamped first, so that the unsigned difference cannot wrap: in a block of 100 frames from
    // 1000, 1030 gives 30, 900 gives 0 and UINT64_MAX gives 100.
    const auto placeOf = [&](uint64_t moment) { return size_t(std::clamp(moment, frame, frame + frames) - frame); };
    const size_t start = placeOf(m_StartFrame), end = std::max(start, placeOf(m_Order.endFrame));
    // The voice still waits. Past this point `samples` has at least one value, which back() needs.
    if (start == frames)
        return;
    // A clip that plays from its beginning keeps its attack; a loop, or a start in mid-wave, is eased in.
    if (m_Position == 0 && !m_Order.loops && start < end)
        m_Gains = m_Order.gains;

    std::array<float, k_MixBlock> buffer;
    const std::span<float> samples = std::span(buffer).subspan(start, frames - start);
    Resample(samples);
    if (m_Order.cutoff < k_OpenCutoff) {
        m_LowPass.Tune(m_Order.cutoff, k_MixRate);
        for (float& sample : samples)
            sample = m_LowPass.Step(sample).low;
    } else {
        m_LowPass.Settle(samples.back());
    }

    Spread(samples.first(end - start), m_Order.gains, block.subspan(start * k_MixChannels));
    // From the end frame on, the gains ease to 0, beginning where the first stretch left them in
    // m_Gains.
    Spread(samples.subspan(end - start), {}, block.subspan(end * k_MixChannels));
    // Uses the gains reached at the end of the block: 0.8 and 0.4 with a share of 0.5 give 0.3.
    // The loop begins at `start` because the buffer is not filled before it.
    if (const float share = m_Order.reverbShare * (m_Gains[0] + m_Gains[1]) / 2; share > 0)
        for (size_t i = start; i < frames; ++i)
            reverb[i] += share * buffer[i];
}

double Voice::Step() const {
    return double(m_Order.pitch) * m_Order.waveform->sampleRate / k_MixRate;
}

// A Catmull-Rom spline through the four nearest samples.
void Voice::Resample(std::span<float> samples) {
    const int16_t* wave = m_Order.waveform->samples.data();
    const int64_t count = std::ssize(m_Order.waveform->samples);
    const double step = Step();
    double position = m_Position;
    for (float& sample : samples) {
        const auto index = int64_t(position);
        // All four neighbours must exist to be read directly: of 100 samples, this holds for
        // indices 1 to 97.
        const bool isInside = index >= 1 && index + 2 < count;
        const auto at = [&](int64_t i) { return isInside ? float(wave[i]) : SampleOutside(i); };
        const float a = at(index - 1), b = at(index), c = at(index + 1), d = at(index + 2);
        const float t = float(position - double(index));
        sample = (b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)))) / 32768;
        position += step;
    }
    // Wrapping keeps a loop's position small, and so its fraction precise. A clip that does not
    // loop runs on past its end, where SampleOutside gives 0.
    m_Position = m_Order.loops ? std::fmod(position, double(count)) : position;
}

float Voice::SampleOutside(int64_t index) const {
    const std::vector<int16_t>& wave = m_Order.waveform->samples;
    const int64_t count = std::ssize(wave);
    return m_Order.loops || (index >= 0 && index < count) ? wave[size_t((index + count) % count)] : 0;
}

void Voice::Spread(std::span<const float> samples, const Gains& target, std::span<float> block) {
    auto [left, right] = m_Gains;
    for (size_t i = 0; i < samples.size(); ++i) {
        left = EaseGain(left, target[0]);
        right = EaseGain(right, target[1]);
        block[i * k_MixChannels] += left * samples[i];
        block[i * k_MixChannels + 1] += right * samples[i];
    }
    m_Gains = {left, right};
}

} // namespace engine
