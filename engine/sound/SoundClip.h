// A sound that sources can play. Clips are cooked from content/recipes/sounds and music, and load as "Sound/NAME".
// A cooked clip knows only its length until it is heard (see SampleStore); a ".wav" asset holds its samples.
#pragma once

#include "engine/scene/Asset.h"

namespace engine {

struct Waveform;

class SoundClip : public Asset {
    DESCRIBED(SoundClip)

    float Length() const { return float(m_Length); } // seconds
    double ExactLength() const { return m_Length; }
    // None if the samples can't be read, which is logged once.
    std::shared_ptr<const Waveform> GetWaveform();

    void LoadFile(std::string bytes) override;

private:
    friend size_t PickRandomIndex(std::span<const Ref<SoundClip>> clips);

    double m_Length = 0;
    uint64_t m_LastPick = 0; // the number of the pick that took it last
    std::shared_ptr<const Waveform> m_OwnWaveform;
    std::weak_ptr<const Waveform> m_Waveform;
    bool m_IsMissing = false;
};

using SoundClips = std::vector<Ref<SoundClip>>;

// One of those that were not picked lately: the same sound twice running gives the machine away. 0 for an empty list.
size_t PickRandomIndex(std::span<const Ref<SoundClip>> clips);
// None of an empty list.
Ref<SoundClip> PickRandom(const SoundClips& clips);

} // namespace engine
