/*
 * Makes the exhaust smoke follow the engine: load darkens it, and revs make it faster and larger.
 * VC_Initialize records the first particle system's speed and size, and each frame computes from
 * those for all systems, so the increases don't pile up.
 */
#include "game/vehicle/effects/ExhaustSmoke.h"

#include "engine/render/particles/ParticleSystem.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {
namespace {

FloatRange Raised(const FloatRange& range, float by) {
    return {range.min + by, range.max + by};
}

} // namespace

DESCRIBE(ExhaustSmoke) {
    BASE(Effect);
    FIELD(sootIntensity);
    FIELD(maxSpeedMultiplier);
    FIELD(maxSizeMultiplier);
    FIELD(normalColor);
    FIELD(sootColor);
    FIELD(particleSystems);
}

void ExhaustSmoke::VC_Initialize() {
    for (const Ref<ParticleSystem>& smoke : particleSystems)
        if (!smoke)
            vehicleController->LogOnce(LogLevel::Error, "One or more of the exhaust ParticleSystems on the vehicle " +
                                                            vehicleController->GetObject().Name() + " is null.");
    // Returning before the base call leaves the component uninitialised and therefore disabled.
    if (particleSystems.empty() || !particleSystems.front())
        return;
    _initStartSpeed = particleSystems.front()->startSpeed;
    _initStartSize = particleSystems.front()->startSize;
    // At least 1, so that the amount FollowEngine adds can't be negative through the multiplier.
    maxSpeedMultiplier = std::max(maxSpeedMultiplier, 1.0f);
    maxSizeMultiplier = std::max(maxSizeMultiplier, 1.0f);
    Effect::VC_Initialize();
}

void ExhaustSmoke::VC_Update() {
    const Powertrain& powertrain = *vehicleController->powertrain;
    // DisableEngine switches the powertrain off, which ends the smoke here as well.
    const bool runs = powertrain.IsActive() && powertrain.engine.IsRunning();
    for (const Ref<ParticleSystem>& smoke : particleSystems) {
        if (smoke && runs) {
            FollowEngine(*smoke);
        } else if (smoke && smoke->IsPlaying()) {
            smoke->Stop();
            smoke->emissionEnabled = false;
        }
    }
}

bool ExhaustSmoke::VC_Enable(bool calledByParent) {
    if (!Effect::VC_Enable(calledByParent))
        return false;
    // Starts them whatever the engine does; the next VC_Update stops them if it isn't running.
    for (const Ref<ParticleSystem>& smoke : particleSystems)
        if (smoke)
            smoke->Play();
    return true;
}

bool ExhaustSmoke::VC_Disable(bool calledByParent) {
    if (!Effect::VC_Disable(calledByParent))
        return false;
    for (const Ref<ParticleSystem>& smoke : particleSystems)
        if (smoke)
            smoke->Stop();
    return true;
}

void ExhaustSmoke::FollowEngine(ParticleSystem& smoke) const {
    const EngineComponent& motor = vehicleController->powertrain->engine;
    if (!smoke.IsPlaying())
        smoke.Play();
    smoke.emissionEnabled = true;

    const Color target = Lerp(normalColor, sootColor, motor.Load() * sootIntensity);
    // Closes part of the gap each frame: 7 * 0.02 s is 14 percent.
    smoke.startColor = Lerp(smoke.startColor.max, target, 7 * vehicleController->deltaTime);
    // Added to both ends of the range, not multiplied: a multiplier of 3 at an RPMPercent of 0.5
    // turns 2 to 4 into 3 to 5.
    smoke.startSpeed = Raised(_initStartSpeed, motor.RPMPercent() * (maxSpeedMultiplier - 1));
    smoke.startSize = Raised(_initStartSize, motor.RPMPercent() * (maxSizeMultiplier - 1));
}

} // namespace game
