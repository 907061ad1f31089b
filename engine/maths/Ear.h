// Loudness as people hear it (K-weighting): a shelf of +4 dB for the head, then a high-pass for the ear.
#pragma once

#include "engine/maths/Filter.h"

namespace engine {

class Ear {
public:
    explicit Ear(float sampleRate) {
        m_Head.Tune(1682, sampleRate);
        m_Drum.Tune(38.1f, sampleRate, 0.5f);
    }

    float Step(float sample) {
        const Filter::Output parts = m_Head.Step(sample);
        return m_Drum.Step(parts.low + 1.259f * parts.band + 1.585f * parts.high).high;
    }

    // In LUFS, of the mean square of what Step gives.
    static float Loudness(double power) { return static_cast<float>(10 * std::log10(std::max(power, 1e-12)) - 0.691); }

private:
    Filter m_Head, m_Drum;
};

} // namespace engine
