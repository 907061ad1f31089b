// Decoded mono samples. They are shared and never change, so a voice may outlive the clip that it plays.
#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <vector>

namespace engine {

struct Waveform {
    // Throws std::runtime_error unless the bytes are a mono sound file with at least one sample.
    static Waveform Decode(std::span<const std::byte> file);

    double Seconds() const { return static_cast<double>(samples.size()) / sampleRate; }

    std::vector<int16_t> samples;
    int sampleRate = 1;
};

} // namespace engine
