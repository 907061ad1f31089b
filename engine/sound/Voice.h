// One waveform as it sounds in the mix: resampled, filtered and placed between left and right.
#pragma once

#include "engine/sound/BusStrip.h"
#include "engine/sound/Waveform.h"

namespace engine {

// What the game asks of a voice until its next frame.
struct VoiceOrder {
    uint64_t id = 0; // the same from frame to frame while the sound goes on
    std::shared_ptr<const Waveform> waveform;
    std::shared_ptr<BusStrip> bus; // none: straight into the final mix
    double seconds = 0;            // where in the waveform it is now
    float pitch = 1;
    bool loops = false;
    std::array<float, k_MixChannels> gains{};
    float cutoff = k_OpenCutoff;
    int priority = 0; // 0 is the last to be dropped
};

class Voice {
public:
    explicit Voice(const VoiceOrder& order);

    uint64_t Id() const { return m_Order.id; }
    BusStrip* Bus() const { return m_Order.bus.get(); }

    void Follow(const VoiceOrder& order) { m_Order = order; }

    // Fades out within a few milliseconds, unless it is given an order again.
    void Release() { m_Order.gains = {}; }
    bool IsSilent() const;

    void AddTo(std::span<float> block);

private:
    float SampleAt(double position) const;

    VoiceOrder m_Order;
    std::array<float, k_MixChannels> m_Gains{};
    Filter m_LowPass;
};

} // namespace engine
