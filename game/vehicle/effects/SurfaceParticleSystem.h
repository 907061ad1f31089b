// The two particle systems of one wheel, steered by its surface, its slip and the vehicle's speed.
#pragma once

#include "game/Game.h"

namespace engine {
class ParticleSystem;
}

namespace game {

class SurfacePreset;
class VehicleController;
class WheelComponent;
class WheelInterface;

class SurfaceParticleSystem {
    DESCRIBED(SurfaceParticleSystem)

    void Initialize(VehicleController& vc, WheelComponent& wheelComponent);
    void Enable();
    void Disable();

    // Copies of the manager's settings.
    float lateralSlipCoeff = 0.5f, longitudinalSlipCoeff = 0.5f;
    float particleSizeCoeff = 1, emissionRateCoeff = 1;
    bool binaryEmission = false;

    Ref<ParticleSystem> particlePS; // dust or smoke
    Ref<ParticleSystem> chunkPS;

private:
    Routine UpdateParticlesCoroutine();
    Routine UpdateChunksCoroutine();
    const SurfacePreset* TouchedSurface() const;
    void UpdateParticles(ParticleSystem& particles, const WheelInterface& wheel);
    void EmitDust(ParticleSystem& particles, const SurfacePreset& surface) const;
    void EmitSmoke(ParticleSystem& particles, const SurfacePreset& surface, const WheelInterface& wheel);
    void UpdateChunks(ParticleSystem& chunks, const WheelInterface& wheel) const;

    Ref<VehicleController> _vc;
    Ref<WheelComponent> _wheelComponent;
    float _smokeEmissionRate = 0;
    RoutineHandle _particleCoroutine, _chunkCoroutine;
};

} // namespace game
