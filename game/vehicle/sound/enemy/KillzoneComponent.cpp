/*
 * Plays the stages of the kill-zone attack. Build-up and horn sound from the enemy's own source,
 * while spikes and expansion are placed in the world at the position the caller gives.
 */
#include "game/vehicle/sound/enemy/KillzoneComponent.h"

#include "engine/core/Random.h"
#include "game/vehicle/sound/SoundManager.h"

namespace game {

DESCRIBE(KillzoneComponent) {
    BASE(AttackSoundComponent);
    FIELD(killzoneBuildupClip);
    FIELD(killzoneBuildupClip2);
    FIELD(killzoneClip);
    FIELD(killzoneExpansionClip);
    FIELD(killzoneImpactClip);
    FIELD(killzone2dAthmosferic);
    FIELD(killzoneSpikeClips);
    FIELD(killzoneCooldownClips);
    FIELD(killzoneCooldownEndClips);
    FIELD(spikesCount);
    STATE(killzoneActive);
}

void KillzoneComponent::PlayKillzoneBuildup(int index) {
    // Index 1 picks the second build-up clip; every other index falls back to the first.
    if (index == 1)
        PlayOnce(killzoneBuildupClip2, 0.4f);
    else
        PlayOnce(killzoneBuildupClip, 1.1f);
}

void KillzoneComponent::PlayKillzoneHorn() {
    if (!source || !killzoneClip)
        return;
    killzoneActive = true;
    SetVolume(baseVolume);
    PlayOnce(killzoneClip, baseVolume);
}

void KillzoneComponent::PlayKillzoneSpike(const Vec3& positionToPlayer) {
    if (!source)
        return;
    // Each spike draws its own clip and a pitch within 10 percent of normal, so a row of them
    // doesn't sound like one sample repeated.
    PlayAtPoint(PickRandom(killzoneSpikeClips), positionToPlayer, 1.1f * baseVolume, Random::Range(0.9f, 1.1f),
                Hub().alternativeImpactAudioMixer, /*addLowPass*/ true, /*isLoop*/ false, 50, 1, 1);
}

Ref<Object> KillzoneComponent::PlayKillzoneExpansion(const Vec3& positionToPlayer) {
    // Callers must expect null here and have nothing to move then.
    if (!source)
        return nullptr;
    return PlayAtPointMovable(killzoneExpansionClip, positionToPlayer, 1.1f * baseVolume, 1,
                              Hub().alternativeImpactAudioMixer, /*isLoop*/ false, /*addLowPass*/ false);
}

} // namespace game
