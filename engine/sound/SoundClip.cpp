/*
 * Gives a clip its length at loading and its samples on demand. A file that parses as a number
 * sets just the length, and GetWaveform then asks SampleStore by the clip's name.
 */
#include "engine/sound/SoundClip.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/sound/SampleStore.h"

namespace engine {

DESCRIBE(SoundClip) {
    BASE(Asset);
    OPERATION(Length);
}
ASSET_FILE(".wav", SoundClip);
ASSET_FILE(".clip", SoundClip); // holds the length in seconds

std::shared_ptr<const Waveform> SoundClip::GetWaveform() {
    auto waveform = m_Waveform.lock();
    if (waveform || m_IsMissing)
        return waveform;
    try {
        m_Waveform = waveform = SampleStore::Load(Name());
    } catch (const std::runtime_error& error) {
        // Remembered, so that later calls return none without reading or warning again.
        m_IsMissing = true;
        Log::Warning("The clip \"{}\" stays silent: {}", Name(), error.what());
    }
    return waveform;
}

void SoundClip::LoadFile(std::string bytes) {
    if (const std::optional<double> length = ParseNumber(bytes)) {
        m_Length = *length;
        return;
    }
    // The owning pointer keeps the weak one from expiring, so GetWaveform never turns to the store
    // for this clip.
    m_Waveform = m_OwnWaveform = std::make_shared<Waveform>(Waveform::Decode(std::as_bytes(std::span(bytes))));
    m_Length = m_OwnWaveform->Seconds();
}

Ref<SoundClip> PickRandom(const SoundClips& clips) {
    return clips.empty() ? nullptr : clips[Random::Range(0, int(clips.size()))];
}

} // namespace engine
