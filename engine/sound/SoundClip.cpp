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
    m_Waveform = m_OwnWaveform = std::make_shared<Waveform>(Waveform::Decode(std::as_bytes(std::span(bytes))));
    m_Length = m_OwnWaveform->Seconds();
}

size_t PickRandomIndex(std::span<const Ref<SoundClip>> clips) {
    static uint64_t s_Picks = 0;
    if (clips.empty())
        return 0;
    // Of a short list two may come next, of a long one half.
    const auto count = std::ssize(clips), restedAfter = std::max(count / 2, std::min<std::ptrdiff_t>(count - 2, 4));
    const auto lastPick = [](const Ref<SoundClip>& clip) { return clip ? clip->m_LastPick : 0; };
    const auto isRested = [&](size_t index) {
        const uint64_t own = lastPick(clips[index]);
        const auto isNewer = [&](const Ref<SoundClip>& clip) { return lastPick(clip) > own; };
        return own == 0 || std::ranges::count_if(clips, isNewer) >= restedAfter;
    };
    constexpr int k_MostDraws = 20; // a list may hold one clip several times
    size_t index = Random::Range(0, int(clips.size()));
    for (int draw = 1; draw < k_MostDraws && !isRested(index); ++draw)
        index = Random::Range(0, int(clips.size()));
    if (clips[index])
        clips[index]->m_LastPick = ++s_Picks;
    return index;
}

Ref<SoundClip> PickRandom(const SoundClips& clips) {
    return clips.empty() ? nullptr : clips[PickRandomIndex(clips)];
}

} // namespace engine
