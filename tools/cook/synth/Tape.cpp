/*
 * Supplies the timing, randomness and mixing that the blocks of a clip share. Normal and Drift
 * build on Uniform, and Cycles on Drift, so each of them moves the one generator on and their
 * order matters. Where a clip loops, Cycles and Add make the end meet the start.
 */
#include "tools/cook/synth/Tape.h"

#include "engine/maths/Maths.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine::synth {

Tape::Tape(const SoundRecipe& recipe)
    : folder(recipe.folder), m_Length(static_cast<size_t>(std::lround(recipe.seconds * k_SampleRate))),
      m_Loops(recipe.loops) {
    std::seed_seq seed(recipe.name.begin(), recipe.name.end());
    m_Random.seed(seed);
}

float Tape::Uniform() {
    // The upper 24 bits are as many as a float holds exactly, so the result can't round up to 1.
    // Normal relies on this to keep its logarithm away from zero.
    return static_cast<float>(m_Random() >> 8) * 0x1p-24f;
}

float Tape::Normal() {
    // Box-Muller, without the rare far values that would stick out of a short loop.
    const float radius = std::sqrt(-2 * std::log(1 - Uniform()));
    return std::clamp(radius * std::cos(2 * std::numbers::pi_v<float> * Uniform()), -2.5f, 2.5f);
}

Signal Tape::Drift(float rate) {
    Signal knots(static_cast<size_t>(std::max(2.0f, std::round(rate * SecondsAt(m_Length)))));
    for (float& knot : knots)
        knot = Normal();

    Signal drift = Silence();
    for (size_t i = 0; i < m_Length; ++i) {
        // With 4 knots over 1000 samples, sample 300 lies 0.2 of the way from knot 1 to knot 2.
        // The last knot leads back to the first, so the line has no seam in a loop.
        const size_t knot = i * knots.size() / m_Length;
        const float t = static_cast<float>(i * knots.size() % m_Length) / static_cast<float>(m_Length);
        drift[i] = std::lerp(knots[knot], knots[(knot + 1) % knots.size()], SmoothStep(t));
    }
    return drift;
}

std::vector<double> Tape::Cycles(const Block& block) {
    const Track hertz(block.Text("f"));
    const float sway = block.Number("sway", 0);
    const Signal drift = Drift(block.Number("rate", 3));

    std::vector<double> cycles(m_Length + 1, 0.0);
    for (size_t i = 0; i < m_Length; ++i)
        cycles[i + 1] = cycles[i] + hertz.At(SecondsAt(i)) * (1.0 + sway * drift[i]) / k_SampleRate;

    if (m_Loops && cycles.back() > 0) {
        // A loop of 7.4 cycles is slowed to 7, and one below a cycle is raised to 1, so the wave
        // ends in the phase it began with.
        const double stretch = std::max(1.0, std::round(cycles.back())) / cycles.back();
        for (double& value : cycles)
            value *= stretch;
    }
    return cycles;
}

void Tape::Add(Signal& signal, double from, std::span<const float> sound, float gain) const {
    size_t at = static_cast<size_t>(std::ceil(from));
    for (const float sample : sound) {
        if (at >= m_Length && !m_Loops)
            return;
        if (at >= m_Length)
            at %= m_Length;
        signal[at++] += gain * sample;
    }
}

} // namespace engine::synth
