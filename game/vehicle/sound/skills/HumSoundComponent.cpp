/*
 * Lays a start clip over a loop that fades in, and an end clip over the same loop as it fades out.
 * Derived classes call StartHum and EndHum.
 */
#include "game/vehicle/sound/skills/HumSoundComponent.h"

namespace game {

DESCRIBE(HumSoundComponent) {
    BASE(SoundComponent);
    FIELD(startClips);
    FIELD(endClips);
}

HumSoundComponent::HumSoundComponent() : SoundComponent({.priority = 100, .loop = true, .defaultClip = "EngineFan"}) {}

void HumSoundComponent::StartHum() {
    if (!source || startClips.empty())
        return;
    SetVolume(baseVolume);
    PlayOnce(PickRandom(startClips), baseVolume);
    source->Play();
    StartRoutine(FadeInClipAfterDelay(baseVolume, 0.1f, 0.2f));
}

void HumSoundComponent::EndHum() {
    if (!source || endClips.empty())
        return;
    PlayOnce(PickRandom(endClips), baseVolume);
    // The loop fades within 0.1 s beneath the end clip.
    StartRoutine(FadeOut(baseVolume, 0.1f));
}

} // namespace game
