/*
 * Changes a layer's signal in place, one block at a time; Shape picks the function by the block's
 * kind and throws on an unknown one. Band and Ring run filters whose state passes from sample to
 * sample, Envelope, Gate and Sway multiply by a gain that varies with time, and Drive distorts.
 * Gate reads the beat of the tape, so that has to be there first.
 */
#include "tools/cook/synth/Shapers.h"

#include "engine/maths/Filter.h"

#include <stdexcept>

namespace engine::synth {
namespace {

// Half a millisecond; tuning at every sample would repeat costly maths for changes too small to
// matter.
constexpr size_t k_SamplesBetweenTunings = 16;

void Band(const Block& block, const Tape& tape, Signal& signal) {
    const Track lowest(block.Argument(0));
    const Track highest(block.Argument(1));
    Filter lowPass;
    float follow = 0; // the high-pass is what a follower of one pole leaves over
    float followed = 0;
    tape.Process(signal, [&](float sample, size_t i) {
        if (i % k_SamplesBetweenTunings == 0) {
            // The share of the gap that the follower closes with each sample: about 0.019 for 100
            // Hz. Higher values follow faster and so take away more of the lows.
            follow = 1 - std::exp(-2 * std::numbers::pi_v<float> * lowest.At(SecondsAt(i)) / k_SampleRate);
            lowPass.Tune(highest.At(SecondsAt(i)), k_SampleRate);
        }
        followed += follow * (sample - followed);
        return lowPass.Step(sample - followed).low;
    });
}

void Ring(const Block& block, Tape& tape, Signal& signal) {
    // The resonances lie side by side: each one filters this copy, not what the one before has
    // left in the signal.
    const Signal input = signal;
    const float dry = block.Number("dry", 0);
    const float sway = block.Number("sway", 0);
    for (float& sample : signal)
        sample *= dry;

    for (const std::string& resonance : block.arguments) {
        const std::vector<float> numbers = ToNumbers(resonance, ':');
        if (numbers.size() != 3 || numbers[1] <= 0)
            throw std::runtime_error("'" + resonance + "' is not hertz:quality:decibels");
        // Each resonance gets a drift of its own, so they don't sway in step. With sway=0.01, a
        // drift of 1 moves 400 Hz to 404.
        const Signal drift = tape.Drift(block.Number("rate", 3));
        Filter filter;
        Signal rung = input;
        tape.Process(rung, [&](float sample, size_t i) {
            if (i % k_SamplesBetweenTunings == 0)
                filter.Tune(numbers[0] * (1 + sway * drift[i]), k_SampleRate, numbers[1]);
            return filter.Step(sample).band;
        });
        tape.Add(signal, 0, rung, DecibelsToGain(numbers[2]));
    }
}

void Envelope(const Block& block, Signal& signal) {
    const Track decibels(block.Argument(0));
    // Points are joined in decibels, so "0:0,1:-60" is at -30 dB after half a second.
    for (size_t i = 0; i < signal.size(); ++i)
        signal[i] *= DecibelsToGain(decibels.At(SecondsAt(i)));
}

void Gate(const Block& block, const Tape& tape, Signal& signal) {
    constexpr float k_DecaysUntilSilent = 8;
    // Milliseconds become samples, 50 of them 1600. At least one sample, as both lengths are
    // divisors below.
    const float decay = std::max(block.Number("d") * k_SampleRate / 1000, 1.0f);
    const float attack = std::max(block.Number("a", 0.5f) * k_SampleRate / 1000, 1.0f);
    const float floor = block.Number("floor", 0);

    // After eight decays the gate is down to e^-8, about -70 dB, so cutting it off there makes no
    // audible step.
    Signal opening(static_cast<size_t>(attack + k_DecaysUntilSilent * decay));
    for (size_t i = 0; i < opening.size(); ++i) {
        const float age = static_cast<float>(i);
        opening[i] = age < attack ? age / attack : std::exp((attack - age) / decay);
    }

    Signal gate(signal.size(), floor);
    // One event of strength 1 opens from the floor to exactly 1: 0.2 + 0.8. Events that overlap
    // add up and can go beyond it.
    for (const BeatEvent& event : tape.beat)
        tape.Add(gate, event.sample, opening, (1 - floor) * event.strength);
    for (size_t i = 0; i < signal.size(); ++i)
        signal[i] *= gate[i];
}

void Sway(const Block& block, Tape& tape, Signal& signal) {
    const float decibels = block.Number("db");
    const Signal drift = tape.Drift(block.Number("rate"));
    for (size_t i = 0; i < signal.size(); ++i)
        signal[i] *= DecibelsToGain(decibels * drift[i]);
}

void Drive(const Block& block, Signal& signal) {
    // The window is the whole signal, so this is its plain RMS. Dividing by it makes the
    // distortion independent of the level that arrives: an argument of 2 gives the same at any
    // loudness. Silence gets a gain of 0 rather than a division by it.
    const float rms = LoudestRms(signal, SecondsAt(signal.size()));
    const float gain = rms > 0 ? ToNumber(block.Argument(0)) / rms : 0;
    for (float& sample : signal)
        sample = std::tanh(gain * sample);
}

} // namespace

void Shape(const Block& block, Tape& tape, Signal& signal) {
    if (block.kind == "band")
        Band(block, tape, signal);
    else if (block.kind == "ring")
        Ring(block, tape, signal);
    else if (block.kind == "env")
        Envelope(block, signal);
    else if (block.kind == "gate")
        Gate(block, tape, signal);
    else if (block.kind == "sway")
        Sway(block, tape, signal);
    else if (block.kind == "drive")
        Drive(block, signal);
    else
        throw std::runtime_error("'" + block.kind + "' is no block");
}

} // namespace engine::synth
