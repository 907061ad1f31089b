// The signal path of one bus: distortion, low-pass, fader. Its controls may be set while the device mixes.
#pragma once

#include "engine/maths/Filter.h"
#include "engine/sound/SoundFormat.h"

#include <array>
#include <atomic>
#include <memory>
#include <span>
#include <utility>

namespace engine {

class BusStrip {
public:
    explicit BusStrip(std::shared_ptr<BusStrip> output);

    std::atomic<float> decibels = 0;
    std::atomic<float> cutoff = k_OpenCutoff; // Hz
    std::atomic<float> distortion = 0;        // 0 to 1

    // None: straight into the final mix.
    BusStrip* Output() const { return m_Output.get(); }
    int Depth() const { return m_Depth; }

    // Where the voices and buses that feed this one add their block.
    std::span<float> Input(size_t samples) { return std::span(m_Input).first(samples); }

    // Passes the input on, adding it to `output`, and empties it.
    void Drain(std::span<float> output, uint64_t frame);

private:
    std::shared_ptr<BusStrip> m_Output;
    int m_Depth;
    std::array<float, k_MixBlock * k_MixChannels> m_Input{};
    std::array<Filter, k_MixChannels> m_LowPass;
    float m_Gain = 0;
    uint64_t m_NextFrame = UINT64_MAX; // where the last block ended
};

} // namespace engine
