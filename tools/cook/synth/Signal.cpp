/*
 * Measures loudness with a window that slides over the samples, either plainly or after weighting
 * them for the ear.
 */
#include "tools/cook/synth/Signal.h"

#include "engine/maths/Ear.h"

namespace engine::synth {

float LoudestRms(const Signal& signal, float windowSeconds) {
    // Must come to at least one sample, for the mean divides by it; 0.4 s are 12800.
    const size_t window = static_cast<size_t>(windowSeconds * k_SampleRate);
    double energy = 0;
    double loudest = 0;
    for (size_t i = 0; i < signal.size(); ++i) {
        energy += signal[i] * signal[i];
        // Takes out the sample that has just left the window, so one pass is enough for any
        // length.
        if (i >= window)
            energy -= signal[i - window] * signal[i - window];
        loudest = std::max(loudest, energy);
    }
    return static_cast<float>(std::sqrt(loudest / static_cast<double>(window)));
}

float Loudness(const Signal& signal) {
    Ear ear(k_SampleRate);
    Signal weighted = signal;
    for (float& sample : weighted)
        sample = ear.Step(sample);
    const double loudest = LoudestRms(weighted, 0.4f);
    // Squared, since Ear wants the mean square.
    return Ear::Loudness(loudest * loudest);
}

} // namespace engine::synth
