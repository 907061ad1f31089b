/*
 * Seeks its own source to the furthest playback time among the neighbours that play. An empty list
 * is looked up on entry, and what is found is kept for later entries.
 */
#include "game/audio/emitters/SynchronizeTriggerAudioSources.h"

#include "game/audio/Listening.h"

namespace game {

DESCRIBE(SynchronizeTriggerAudioSources) {
    BASE(Component);
    FIELD(audioSource);
    FIELD(syncAudiosources);
    FIELD(audioSourcesParent);
}

void SynchronizeTriggerAudioSources::OnTriggerEnter(Collider& other) {
    if (!IsPlayer(other))
        return;
    if (!audioSource)
        audioSource = Get<SoundSource>();
    const Ref<Object> group = (audioSourcesParent ? *audioSourcesParent : GetObject()).Parent();
    if (syncAudiosources.empty() && group)
        syncAudiosources = group->FindAllInChildren<SoundSource>();
    if (!audioSource || syncAudiosources.empty())
        return;

    // Neighbours at 3.2 s and 7.5 s give 7.5; when none plays, the source is set to 0.
    double latest = 0;
    for (const Ref<SoundSource>& source : syncAudiosources)
        if (source && source->IsPlaying())
            latest = std::max(latest, source->ExactTime());
    audioSource->SetTime(latest);
}

} // namespace game
