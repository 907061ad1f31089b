/*
 * Lists the settings of a surface by name and chooses its skid mark material by the scene's
 * brightness. OnLoaded fills missing dim and dark variants from the base material, so
 * GetSkidmarkMaterial needs no check of its own. If the base material is missing too, the empty
 * variants stay empty.
 */
#include "game/vehicle/ground/SurfacePreset.h"

#include "engine/render/Material.h"
#include "engine/sound/SoundClip.h"
#include "game/vehicle/SceneBrightnessProvider.h"
#include "game/vehicle/wheel/FrictionPreset.h"

namespace game {

DESCRIBE(SurfacePreset) {
    BASE(Asset);
    FIELD(name);
    FIELD(frictionPreset);
    FIELD(rollingResistanceMaxMultiplier);
    FIELD(DragPerWheel);
    FIELD(VirtualBumpAmplitude);
    FIELD(VirtualBumpFrequency);
    FIELD(VirtualBumpDuration);
    FIELD(emitParticles);
    FIELD(particleType);
    FIELD(particleColor);
    FIELD(particleSize);
    FIELD(particleMaxAlpha);
    FIELD(maxParticleEmissionRateOverDistance);
    FIELD(maxParticleLifetime);
    FIELD(particleLifeDistance);
    FIELD(emitChunks);
    FIELD(maxChunkEmissionRateOverDistance);
    FIELD(maxChunkLifetime);
    FIELD(chunkLifeDistance);
    FIELD(drawSkidmarks);
    FIELD(skidmarkMaterial);
    FIELD(skidmarkMaterialDim);
    FIELD(skidmarkMaterialDark);
    FIELD(skidmarkBaseIntensity);
    FIELD(playSkidSounds);
    FIELD(skidSoundClip);
    FIELD(skidLoopSoundClips);
    FIELD(skidStartSoundClips);
    FIELD(skidEndSoundClips);
    FIELD(skidAuxSoundClips);
    FIELD(skidAuxStartSoundClips);
    FIELD(skidSoundPitch);
    FIELD(skidSoundVolume);
    FIELD(skidAuxSoundVolume);
    FIELD(slipFactor);
    FIELD(playSurfaceSounds);
    FIELD(slipSensitiveSurfaceSound);
    FIELD(multiSurfaceAlternativePreset);
    FIELD(surfaceSoundClip);
    FIELD(staticWheelSurfaceClip);
    FIELD(surfaceSoundPitch);
    FIELD(surfaceSoundVolume);
    FIELD(staticWheelVolume);
    FIELD(isUneven);
    FIELD(surfaceBumpsClip);
    FIELD(auxSurfaceBumpsClips);
    FIELD(surfaceBumpVolumeScalar);
    FIELD(surfaceBumpPitch);
}

Ref<Material> SurfacePreset::GetSkidmarkMaterial() const {
    // The brightness is read at each call, so a material fetched earlier doesn't follow a later
    // change.
    switch (SceneBrightnessProvider::CurrentBrightness()) {
    case SceneBrightnessLevel::Dark:
        return skidmarkMaterialDark;
    case SceneBrightnessLevel::Dim:
        return skidmarkMaterialDim;
    // Any level other than dark or dim gets the base material.
    default:
        return skidmarkMaterial;
    }
}

void SurfacePreset::OnLoaded() {
    // The loop goes over pointers to the members, so that it fills the members and not copies of
    // them. A variant that is set stays as it is.
    for (Ref<Material>* variant : {&skidmarkMaterialDim, &skidmarkMaterialDark})
        if (!*variant)
            *variant = skidmarkMaterial;
}

} // namespace game
