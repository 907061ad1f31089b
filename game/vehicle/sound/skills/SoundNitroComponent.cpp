/*
 * Fires a random burst clip and, through the hub's nitroAuxSkidComponent, a short skid that suits
 * the ground. The skid has its own source, so it can start later and at another volume than the
 * burst.
 */
#include "game/vehicle/sound/skills/SoundNitroComponent.h"

#include "game/vehicle/VehicleController.h"
#include "game/vehicle/ground/GroundDetection.h"
#include "game/vehicle/ground/SurfacePreset.h"
#include "game/vehicle/sound/SoundManager.h"

namespace game {

DESCRIBE(SoundNitroComponent) {
    BASE(SoundComponent);
    OPERATION(PlayNitro);
}

SoundNitroComponent::SoundNitroComponent()
    : SoundComponent({.priority = 100, .defaultVolume = 0.05f, .defaultClip = "EngineFan"}) {}

void SoundNitroComponent::PlayNitro() {
    PlayRandomClipOneShot(baseVolume);
    PlaySkid();
}

void SoundNitroComponent::PlaySkid() {
    if (!source)
        return;
    dominantSurfacePreset = vehicleController->groundDetection->DominantSurfacePreset();
    const SurfacePreset* surface = dominantSurfacePreset.Get();
    // No skid in the air, or on a surface that has none.
    if (!surface || !surface->playSkidSounds || surface->skidLoopSoundClips.empty() || !vehicleController->IsGrounded())
        return;
    // A baseVolume of 0.05 on a surface with 0.5 gives 0.025.
    Hub().nitroAuxSkidComponent.SetVolume(baseVolume * surface->skidSoundVolume);
    // Half a second of skid, 0.2 s after the burst.
    Hub().nitroAuxSkidComponent.StartNitroSkid(PickRandom(surface->skidLoopSoundClips), 0.5f, 0.2f);
}

void SoundNitroComponent::StopNitro() {
    SetVolume(baseVolume);
    Stop();
}

} // namespace game
