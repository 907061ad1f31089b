// The synthesiser's material, mono samples, and how loud it is.
#pragma once

#include <cstddef>
#include <vector>

namespace engine::synth {

// Nothing in a recipe lies above 10 kHz, so this rate saves a third of the memory at no loss.
constexpr int k_SampleRate = 32000;

using Signal = std::vector<float>;

inline float SecondsAt(std::size_t sample) {
    return static_cast<float>(sample) / k_SampleRate;
}

// The root mean square of the loudest stretch of that length; a shorter signal is followed by silence.
float LoudestRms(const Signal& signal, float windowSeconds);

// The loudest 400 ms, K-weighted, in LUFS (ITU-R BS.1770).
float Loudness(const Signal& signal);

} // namespace engine::synth
