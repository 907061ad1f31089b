#include "tools/cook/synth/Signal.h"

#include "engine/maths/Filter.h"

namespace engine::synth {

float LoudestRms(const Signal& signal, float windowSeconds) {
    const size_t window = static_cast<size_t>(windowSeconds * k_SampleRate);
    double energy = 0;
    double loudest = 0;
    for (size_t i = 0; i < signal.size(); ++i) {
        energy += signal[i] * signal[i];
        if (i >= window)
            energy -= signal[i - window] * signal[i - window];
        loudest = std::max(loudest, energy);
    }
    return static_cast<float>(std::sqrt(loudest / static_cast<double>(window)));
}

float Loudness(const Signal& signal) {
    // K-weighting: a shelf of +4 dB for the head, then a high-pass for the ear.
    Filter head;
    Filter ear;
    head.Tune(1682, k_SampleRate);
    ear.Tune(38.1f, k_SampleRate, 0.5f);

    Signal weighted = signal;
    for (float& sample : weighted) {
        const Filter::Output parts = head.Step(sample);
        sample = ear.Step(parts.low + 1.259f * parts.band + 1.585f * parts.high).high;
    }
    return -0.691f + 20 * std::log10(LoudestRms(weighted, 0.4f));
}

} // namespace engine::synth
