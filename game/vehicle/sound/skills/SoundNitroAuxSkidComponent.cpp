/*
 * Plays a skid clip handed in by the caller, for a given time and after a given delay. Without a
 * clip nothing happens.
 */
#include "game/vehicle/sound/skills/SoundNitroAuxSkidComponent.h"

namespace game {

DESCRIBE(SoundNitroAuxSkidComponent) {
    BASE(SoundComponent);
}

SoundNitroAuxSkidComponent::SoundNitroAuxSkidComponent()
    : SoundComponent({.group = SoundGroup::SurfaceNoise,
                      .priority = 100,
                      .loop = true,
                      .defaultVolume = 0.05f,
                      .defaultClip = "EngineFan"}) {}

void SoundNitroAuxSkidComponent::StartNitroSkid(Ref<SoundClip> currentSkid, float duration, float delay) {
    if (!currentSkid)
        return;
    // The routine below plays index 0, so the clip has to go in front.
    clips.insert(clips.begin(), currentSkid);
    StartRoutine(PlayForDurationCoroutine(0, duration, delay));
}

} // namespace game
