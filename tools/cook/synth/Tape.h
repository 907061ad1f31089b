// What all blocks of one clip share: its length, whether its ends are joined, its random numbers and its beat.
#pragma once

#include "tools/cook/synth/Signal.h"
#include "tools/cook/synth/SoundRecipe.h"

#include <random>
#include <span>

namespace engine::synth {

struct BeatEvent {
    double sample; // between two samples, or fast pulses would beat against the sample rate
    float strength;
};

class Tape {
public:
    explicit Tape(const SoundRecipe& recipe);

    size_t Length() const { return m_Length; }
    Signal Silence() const { return Signal(m_Length, 0.0f); }

    // The same on every machine, which the standard's distributions are not.
    float Uniform(); // [0, 1)
    float Normal();

    // A smooth random line with a spread of about 1 that turns `rate` times a second.
    Signal Drift(float rate);

    // The cycles gone by at each sample and at the end, for the block's `f`, `sway` and `rate`. Whole in a loop.
    std::vector<double> Cycles(const Block& block);

    // Adds a sound from a sample on. What passes the end comes round in a loop and is lost otherwise.
    void Add(Signal& signal, double from, std::span<const float> sound, float gain) const;

    // Replaces each sample with step(sample, index). A loop is run through once before, to settle filters.
    template <class Step>
    void Process(Signal& signal, Step step) const {
        for (size_t i = 0; m_Loops && i < m_Length; ++i)
            step(signal[i], i);
        for (size_t i = 0; i < m_Length; ++i)
            signal[i] = step(signal[i], i);
    }

    std::filesystem::path folder; // of its recipe
    std::vector<BeatEvent> beat;

private:
    size_t m_Length;
    bool m_Loops;
    std::mt19937 m_Random;
};

} // namespace engine::synth
