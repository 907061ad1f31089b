// A sound that sources can play. Clips are cooked from content/recipes/sounds and load as "Sound/NAME".
#pragma once

#include "engine/scene/Asset.h"

namespace engine {

struct Waveform;

class SoundClip : public Asset {
    DESCRIBED(SoundClip)

    float Length() const; // seconds
    const std::shared_ptr<const Waveform>& GetWaveform() const { return m_Waveform; }

    void LoadFile(std::string bytes) override;

private:
    std::shared_ptr<const Waveform> m_Waveform;
};

using SoundClips = std::vector<Ref<SoundClip>>;

// Each as likely as any other; none of an empty list.
Ref<SoundClip> PickRandom(const SoundClips& clips);

} // namespace engine
