// The two-pole filter of the mixer and the synthesiser, and conversions between decibels and factors.
#pragma once

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {

inline float DecibelsToGain(float decibels) {
    return std::pow(10.0f, decibels / 20.0f);
}

// A state-variable filter with trapezoidal integrators: it stays stable and free of clicks while it is retuned.
class Filter {
public:
    static constexpr float k_FlatQuality = 0.7071f; // Butterworth

    struct Output {
        float low;
        float band; // gain 1 at the centre
        float high;
    };

    void Tune(float hertz, float sampleRate, float quality = k_FlatQuality) {
        m_Gain = std::tan(std::numbers::pi_v<float> * std::clamp(hertz / sampleRate, 1e-5f, 0.49f));
        m_Damping = 1.0f / quality;
        m_Scale = 1.0f / (1.0f + m_Gain * (m_Gain + m_Damping));
    }

    // For one that is passed by: as if this input had lasted, so that it can join in without a click.
    void Settle(float input) {
        m_BandState = 0;
        m_LowState = input;
    }

    Output Step(float input) {
        // Keeps the state of a silent filter out of the denormal numbers, which are a hundred times slower.
        constexpr float k_Bias = 1e-20f;
        const float high = (input + k_Bias - (m_Gain + m_Damping) * m_BandState - m_LowState) * m_Scale;
        const float band = m_Gain * high + m_BandState;
        const float low = m_Gain * band + m_LowState;
        m_BandState = band + m_Gain * high;
        m_LowState = low + m_Gain * band;
        return {low, band * m_Damping, high};
    }

private:
    float m_Gain = 0;
    float m_Damping = 1;
    float m_Scale = 1;
    float m_BandState = 0;
    float m_LowState = 0;
};

} // namespace engine
