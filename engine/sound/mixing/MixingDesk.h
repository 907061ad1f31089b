// Mixes voices through their buses into stereo samples. It knows nothing of scenes, never allocates while it works,
// and belongs to one thread.
#pragma once

#include "engine/sound/effects/Reverb.h"
#include "engine/sound/mixing/Voice.h"

namespace engine {

// All that shall sound from now on.
struct MixOrder {
    std::vector<VoiceOrder> voices;
    Room room;
};

class MixingDesk {
public:
    static constexpr size_t k_MostVoices = 60;

    MixingDesk();

    // Voices that are not named fade out. Of too many, the least important are dropped.
    void Assign(MixOrder& mix);

    // Overwrites `samples` with the next stretch of the mix.
    void Render(std::span<float> samples);
    // Passes over frames that nobody hears, and forgets its voices.
    void Skip(size_t frames);
    uint64_t Frame() const { return m_Frame; }

private:
    void RenderBlock(std::span<float> block);
    void DrainBuses(std::span<float> block);
    std::span<float> InputOf(BusStrip* bus, std::span<float> block);
    void Limit(std::span<float> block);

    std::vector<Voice> m_Voices;
    std::vector<BusStrip*> m_FedBuses;                     // in the block being mixed
    std::vector<std::shared_ptr<BusStrip>> m_RingingBuses; // they sound on without input
    Reverb m_Reverb;
    Room m_Room;
    uint64_t m_Frame = 0;
    float m_LimiterGain = 1;
};

} // namespace engine
