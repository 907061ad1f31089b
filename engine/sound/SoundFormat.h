// What the mixer puts out: stereo floats at one fixed rate, in short blocks.
#pragma once

#include <cmath>
#include <cstddef>

namespace engine {

constexpr int k_MixRate = 48000;         // frames a second
constexpr std::size_t k_MixChannels = 2; // left, right; interleaved
constexpr std::size_t k_MixBlock = 240;  // frames mixed at a time
constexpr float k_OpenCutoff = 22000;    // Hz: a low-pass at or above it does nothing
constexpr float k_SilentDecibels = -80;
constexpr float k_QuietSample = 1e-5f; // where a tail ends

// Moves a gain one frame towards its target, two thirds of the way in 5 ms, so that no change clicks.
inline float EaseGain(float gain, float target) {
    constexpr float k_Share = 1 / (0.005f * k_MixRate);
    constexpr float k_CloseEnough = 1e-4f;
    return std::abs(target - gain) < k_CloseEnough ? target : gain + k_Share * (target - gain);
}

} // namespace engine
