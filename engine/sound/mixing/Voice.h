// One waveform as it sounds in the mix: resampled, filtered and placed between left and right.
#pragma once

#include "engine/sound/Waveform.h"
#include "engine/sound/mixing/BusStrip.h"

namespace engine {

// What the game asks of a voice until its next frame.
struct VoiceOrder {
    uint64_t id = 0; // the same from frame to frame while the sound goes on
    std::shared_ptr<const Waveform> waveform;
    std::shared_ptr<BusStrip> bus; // none: straight into the final mix
    double seconds = 0;            // where in the waveform it begins; from there on it keeps its own place
    // The frame of the sound clock for which `seconds` holds: the voice waits for it, or catches up. None: at once.
    std::optional<uint64_t> startFrame;
    uint64_t endFrame = UINT64_MAX; // where it fades out
    float pitch = 1;
    bool loops = false;
    std::array<float, k_MixChannels> gains{};
    float reverbShare = 0;
    float cutoff = k_OpenCutoff;
    int priority = 0; // 0 is the last to be dropped
};

class Voice {
public:
    Voice(const VoiceOrder& order, uint64_t frame);

    uint64_t Id() const { return m_Order.id; }
    BusStrip* Bus() const { return m_Order.bus.get(); }

    void Follow(const VoiceOrder& order) { m_Order = order; }

    // Fades out within a few milliseconds, unless it is given an order again.
    void Release() { m_Order.gains = {}; }
    bool IsSilent() const { return m_Gains == Gains{} && m_Order.gains == Gains{}; }

    // The block begins at that frame of the sound clock. The reverb's input is mono.
    void AddTo(std::span<float> block, std::span<float> reverb, uint64_t frame);

private:
    using Gains = std::array<float, k_MixChannels>;

    double Step() const;
    void Resample(std::span<float> samples);
    float SampleOutside(int64_t index) const;
    void Spread(std::span<const float> samples, const Gains& target, std::span<float> block);

    VoiceOrder m_Order;
    uint64_t m_StartFrame;
    double m_Position; // in samples of the waveform
    Gains m_Gains{};
    Filter m_LowPass;
};

} // namespace engine
