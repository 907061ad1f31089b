// The signal path of one bus: distortion, pitch, filters, echo, fader, send.
// Its controls may be set while the device mixes.
#pragma once

#include "engine/maths/Filter.h"
#include "engine/sound/effects/Echo.h"
#include "engine/sound/effects/PitchShifter.h"

#include <atomic>
#include <memory>
#include <optional>

namespace engine {

class BusStrip : public std::enable_shared_from_this<BusStrip> {
public:
    struct Wiring {
        std::shared_ptr<BusStrip> output; // none: straight into the final mix
        std::shared_ptr<BusStrip> send;
        bool hasEcho = false, hasPitchShifter = false;
        float dip = 0, dipCentre = 200;
    };
    explicit BusStrip(Wiring wiring);

    // SoundMixer::BusSettings tells what they mean.
    std::atomic<float> volume, distortion, pitch, pitchWindow, lowPass, highPass;
    std::atomic<float> echoDelay, echoDecay, echoWet, sendLevel;

    BusStrip* Output() const { return m_Wiring.output.get(); }
    BusStrip* ActiveSend() const; // none while its level is silence
    int Depth() const { return m_Depth; }
    float GainToOutput() const; // of all faders from here on
    bool IsRinging() const { return m_Echo && m_Echo->IsRinging(); }

    // Where the voices and buses that feed this one add their block.
    std::span<float> Input(size_t samples) { return std::span(m_Input).first(samples); }

    // Passes the input on, adding it to `output` and to `send` unless that is empty, and empties it.
    void Drain(std::span<float> output, std::span<float> send, uint64_t frame);

private:
    void Distort(std::span<float> block) const;
    void Filtrate(std::span<float> block);

    Wiring m_Wiring;
    int m_Depth = 0; // more than that of any bus that it feeds
    std::array<float, k_MixBlock * k_MixChannels> m_Input{};
    std::optional<PitchShifter> m_PitchShifter;
    std::array<Filter, k_MixChannels> m_LowPass, m_HighPass, m_Dip;
    std::optional<Echo> m_Echo;
    float m_Gain = 0, m_SendGain = 0;
    uint64_t m_NextFrame = UINT64_MAX; // where the last block ended
};

} // namespace engine
