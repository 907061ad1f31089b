/*
 * Makes the raw signal that a layer starts from. MakeSource picks the generator by the block's
 * word. Pulses and hits are laid down once for each event in `tape.beat`, so the beat has to be on
 * the tape before they are called; without events they stay silent. Noise, tones and hits draw
 * from the tape's one random generator, so the order of calls is part of the sound: one more draw
 * changes the random parts that follow in the clip.
 */
#include "tools/cook/synth/Sources.h"

#include "engine/maths/Filter.h"
#include "tools/cook/synth/Scores.h"

#include <stdexcept>

namespace engine::synth {
namespace {

constexpr double k_Turn = 2 * std::numbers::pi;
constexpr float k_SamplesPerMillisecond = k_SampleRate / 1000.0f;

Signal Noise(Tape& tape) {
    Signal signal = tape.Silence();
    for (float& sample : signal)
        sample = 2 * tape.Uniform() - 1;
    return signal;
}

// The pressure wave of one combustion, u(2 - u)e^-u: a push, then a longer pull of the same area.
Signal Pulses(const Block& block, Tape& tape) {
    // At u = 14 the wave has shrunk to about 0.00014, so cutting it there leaves no audible step.
    constexpr float k_WidthsUntilSilent = 14;
    const float width = std::max(block.Number("w") * k_SamplesPerMillisecond, 1.0f);

    Signal signal = tape.Silence();
    Signal pulse(static_cast<size_t>(k_WidthsUntilSilent * width));
    for (const BeatEvent& event : tape.beat) {
        // An event at 10.3 is added from sample 11 on, so the wave is read from 0.7 samples after
        // its start. This keeps the spacing of pulses exact, and is why the pulse is computed anew
        // for each event.
        const float head = static_cast<float>(std::ceil(event.sample) - event.sample);
        for (size_t i = 0; i < pulse.size(); ++i) {
            const float u = (static_cast<float>(i) + head) / width;
            pulse[i] = u * (2 - u) * std::exp(-u);
        }
        tape.Add(signal, event.sample, pulse, event.strength);
    }
    return signal;
}

Signal Tone(const Block& block, Tape& tape) {
    const std::vector<double> cycles = tape.Cycles(block);
    const int harmonics = static_cast<int>(block.Number("h", 1));

    Signal signal = tape.Silence();
    for (int harmonic = 1; harmonic <= harmonics; ++harmonic) {
        // `fall` is in decibels per octave: at the default of 6 the fourth harmonic, two octaves
        // up, is 12 dB down.
        const float gain = DecibelsToGain(-block.Number("fall", 6) * std::log2(static_cast<float>(harmonic)));
        // A harmonic is silent wherever it would advance half a cycle or more per sample, as it
        // would fold back to a wrong pitch. That is tested per sample because the pitch may glide.
        for (size_t i = 0; i < signal.size(); ++i)
            if (harmonic * (cycles[i + 1] - cycles[i]) < 0.5)
                signal[i] += gain * static_cast<float>(std::sin(k_Turn * harmonic * cycles[i]));
    }
    return signal;
}

// One stroke on a body: a damped sine at a random place in each of m equal shares of the octaves from lo to hi.
Signal Stroke(const Block& block, Tape& tape) {
    const float lowest = block.Number("lo");
    const float highest = block.Number("hi");
    const float modes = block.Number("m", 1);
    const float longest = block.Number("t") * k_SamplesPerMillisecond;
    const float attack = std::max(block.Number("a", 0) * k_SamplesPerMillisecond, 1.0f);
    // Keeps the ratios and powers below defined, and the stroke at least one sample long: Hits
    // takes an empty one to mean that none has been made yet.
    if (lowest <= 0 || highest < lowest || longest < 1)
        throw std::runtime_error("'hit' needs 0 < lo <= hi and a time t");

    Signal stroke(static_cast<size_t>(longest), 0.0f);
    for (float mode = 0; mode < modes; ++mode) {
        // With lo=100, hi=400 and m=2 the first mode falls between 100 and 200 Hz, the second
        // between 200 and 400.
        const float hertz = lowest * std::pow(highest / lowest, (mode + tape.Uniform()) / modes);
        // Higher modes die sooner: at the default `fall` of 0.5, one at four times `lo` lasts half
        // as long.
        const float life = longest * std::pow(lowest / hertz, block.Number("fall", 0.5f));
        const float decay = DecibelsToGain(-60 / life);
        const float angle = static_cast<float>(k_Turn) * hertz / k_SampleRate;
        float level = std::pow(lowest / hertz, block.Number("tilt", 0));
        for (size_t i = 0; i < std::min(stroke.size(), static_cast<size_t>(life)); ++i, level *= decay) {
            const float age = static_cast<float>(i);
            stroke[i] += level * std::min(age / attack, 1.0f) * std::sin(angle * age);
        }
    }
    return stroke;
}

Signal Hits(const Block& block, Tape& tape) {
    Signal signal = tape.Silence();
    Signal stroke;
    for (const BeatEvent& event : tape.beat) {
        // With `same` one stroke serves all events; otherwise each event draws new modes.
        if (stroke.empty() || !block.Has("same"))
            stroke = Stroke(block, tape);
        tape.Add(signal, event.sample, stroke, event.strength);
    }
    return signal;
}

} // namespace

Signal MakeSource(const Block& block, Tape& tape) {
    if (block.kind == "noise")
        return Noise(tape);
    if (block.kind == "pulse")
        return Pulses(block, tape);
    if (block.kind == "tone")
        return Tone(block, tape);
    if (block.kind == "hit")
        return Hits(block, tape);
    if (block.kind == "score")
        return PlayScore(block, tape);
    throw std::runtime_error("'" + block.kind + "' is no source");
}

} // namespace engine::synth
