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
    double m_Length = 0;
    std::shared_ptr<const Waveform> m_OwnWaveform;
    std::weak_ptr<const Waveform> m_Waveform;
    bool m_IsMissing = false;
};

using SoundClips = std::vector<Ref<SoundClip>>;

// Each as likely as any other; none of an empty list.
Ref<SoundClip> PickRandom(const SoundClips& clips);

} // namespace engine
