// One kind of ground: how tyres grip and roll on it, and what is seen and heard of that.
#pragma once

#include "engine/maths/Color.h"
#include "game/Game.h"

namespace engine {
class Material;
class SoundClip;
} // namespace engine

namespace game {

class FrictionPreset;

enum class ParticleType {
    Smoke, // only while the wheel slips: hard ground
    Dust,  // with speed alone
};
DESCRIBE_ENUM(ParticleType, Smoke, Dust)

class SurfacePreset : public Asset {
    DESCRIBED(SurfacePreset)

    // The one for the scene's brightness.
    Ref<Material> GetSkidmarkMaterial() const;

    void OnLoaded() override;

    std::string name;

    Ref<FrictionPreset> frictionPreset;
    float rollingResistanceMaxMultiplier = 1;
    float DragPerWheel = 0;         // 1/s of the body's damping
    float VirtualBumpAmplitude = 0; // m
    float VirtualBumpFrequency = 8; // 1/s
    float VirtualBumpDuration = 0.2f;

    bool emitParticles = true;
    ParticleType particleType = ParticleType::Smoke;
    Color particleColor{0.9f, 0.9f, 0.9f, 0.9f};
    float particleSize = 1;
    float particleMaxAlpha = 0.8f;
    float maxParticleEmissionRateOverDistance = 0.36f;
    float maxParticleLifetime = 3.5f;
    float particleLifeDistance = 10;
    bool emitChunks = false;
    float maxChunkEmissionRateOverDistance = 1;
    float maxChunkLifetime = 0.5f;
    float chunkLifeDistance = 3;

    bool drawSkidmarks = true;
    Ref<Material> skidmarkMaterial, skidmarkMaterialDim, skidmarkMaterialDark;
    float skidmarkBaseIntensity = 0.5f; // without slip; 0 for hard ground

    bool playSkidSounds = true;
    Ref<SoundClip> skidSoundClip;
    std::vector<Ref<SoundClip>> skidLoopSoundClips, skidStartSoundClips, skidEndSoundClips;
    std::vector<Ref<SoundClip>> skidAuxSoundClips, skidAuxStartSoundClips;
    float skidSoundPitch = 1, skidSoundVolume = 0.3f, skidAuxSoundVolume = 1;
    float slipFactor = 0.5f;

    bool playSurfaceSounds = true;
    bool slipSensitiveSurfaceSound = false; // the rolling sound's volume follows the slip: hard ground
    Ref<SurfacePreset> multiSurfaceAlternativePreset;
    Ref<SoundClip> surfaceSoundClip, staticWheelSurfaceClip;
    float surfaceSoundPitch = 1, surfaceSoundVolume = 0.3f, staticWheelVolume = 0.3f;
    bool isUneven = false;
    Ref<SoundClip> surfaceBumpsClip;
    std::vector<Ref<SoundClip>> auxSurfaceBumpsClips;
    float surfaceBumpVolumeScalar = 1, surfaceBumpPitch = 1;
};

} // namespace game
