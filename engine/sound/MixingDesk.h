// Mixes voices through their buses into stereo samples. It knows nothing of scenes and is not thread-safe.
#pragma once

#include "engine/sound/Voice.h"

namespace engine {

class MixingDesk {
public:
    static constexpr size_t k_MostVoices = 48;

    MixingDesk();

    // These are all that shall sound from now on: other voices fade out. Of too many, the least important are dropped.
    void Assign(std::span<VoiceOrder> orders);

    // Overwrites `samples` with the next stretch of the mix.
    void Render(std::span<float> samples);

private:
    void RenderBlock(std::span<float> block);
    std::span<float> InputOf(BusStrip* bus, std::span<float> block);
    void Limit(std::span<float> block);

    std::vector<Voice> m_Voices;
    std::vector<BusStrip*> m_FedBuses; // in the block being mixed
    uint64_t m_Frame = 0;
    float m_LimiterGain = 1;
};

} // namespace engine
