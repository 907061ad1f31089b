// An enemy truck's kill-zone attack: build-up, horn, spikes, the spreading fog, impact and cooldown.
#pragma once

#include "game/vehicle/sound/enemy/AttackSoundComponent.h"

namespace game {

class KillzoneComponent : public AttackSoundComponent {
    DESCRIBED(KillzoneComponent)

    void PlayKillzoneBuildup(int index);
    void PlayKillzoneHorn();
    void PlayKillzoneSpike(const Vec3& positionToPlayer);
    // The caller moves the sound's object with the fog. None without a clip.
    Ref<Object> PlayKillzoneExpansion(const Vec3& positionToPlayer);
    void PlayKillzoneImpact() { PlayOnce(killzoneImpactClip, 1.1f); }
    void PlayKillzoneCooldown() { StartClip(PickRandom(killzoneCooldownClips), 0.3f); }
    void PlayKillzoneCooldownEnd() { PlayOnce(PickRandom(killzoneCooldownEndClips), 1); }
    void FadeoutKillzoneComponent() { FadeClip(); }

    Ref<SoundClip> killzoneBuildupClip, killzoneBuildupClip2, killzoneClip, killzoneExpansionClip, killzoneImpactClip;
    Ref<SoundClip> killzone2dAthmosferic; // the enemy plays it itself, without a place
    SoundClips killzoneSpikeClips, killzoneCooldownClips, killzoneCooldownEndClips;
    int spikesCount = 9; // this and currentSpike are kept for the enemy's animation events

    int currentSpike = 0;
    bool killzoneActive = false;
};

} // namespace game
