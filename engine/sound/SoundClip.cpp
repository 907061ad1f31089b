#include "engine/sound/SoundClip.h"

#include "engine/core/Random.h"
#include "engine/sound/Waveform.h"

namespace engine {

DESCRIBE(SoundClip) {
    BASE(Asset);
    OPERATION(Length);
}
ASSET_FILE(".wav", SoundClip);

float SoundClip::Length() const {
    return m_Waveform ? float(m_Waveform->Seconds()) : 0;
}

void SoundClip::LoadFile(std::string bytes) {
    m_Waveform = std::make_shared<Waveform>(Waveform::Decode(std::as_bytes(std::span(bytes))));
}

Ref<SoundClip> PickRandom(const SoundClips& clips) {
    return clips.empty() ? nullptr : clips[Random::Range(0, int(clips.size()))];
}

} // namespace engine
