/*
 * Controls two emitters on one wheel, one for dust or tyre smoke and one for thrown chunks.
 * Initialize copies them from the ground preset's models, and Enable starts two routines that run
 * at separate intervals. Each routine reads the touched surface and the wheel's motion, then
 * writes lifetime, rates and looks into its emitter. Where nothing should be emitted the rates are
 * set to 0 while the routine runs on.
 */
#include "game/vehicle/effects/SurfaceParticleSystem.h"

#include "engine/render/particles/ParticleSystem.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/ground/GroundDetection.h"
#include "game/vehicle/ground/GroundDetectionPreset.h"
#include "game/vehicle/ground/SurfacePreset.h"
#include "game/vehicle/powertrain/WheelComponent.h"

namespace game {
namespace {

constexpr float k_ParticleInterval = 0.05f, k_ChunkInterval = 0.1f; // s
constexpr float k_SlowestThrowingWheel = 5;                         // rad/s

Ref<ParticleSystem> AttachEmitter(const Object& model, const char* name, WheelInterface& wheel, float depth) {
    const Ref<Object> emitter = model.Copy(&wheel.GetObject());
    emitter->SetName(name);
    emitter->SetLocalPosition({0, -depth, 0});
    emitter->SetLocalRotation({});
    // A model without a ParticleSystem yields null, which the routines treat as having no emitter.
    const Ref<ParticleSystem> system = emitter->Get<ParticleSystem>();
    if (system)
        system->radius = wheel.Width();
    return system;
}

void SetRates(ParticleSystem& system, float overDistance, float overTime) {
    system.rateOverDistance = overDistance;
    system.rateOverTime = overTime;
}

// The time in which the wheel covers the distance.
float Lifetime(float distance, const WheelInterface& wheel, float shortest, float longest) {
    const float speed = wheel.LongitudinalSpeed();
    // A distance of 20 m at 5 m/s gives 4 s, if the limits allow it. Standstill would divide by
    // zero, so it takes the longest time, which a slowing wheel approaches anyway.
    return speed == 0 ? longest : Clamp(distance / speed, shortest, longest);
}

} // namespace

DESCRIBE(SurfaceParticleSystem) {
    STATE(particlePS);
    STATE(chunkPS);
}

void SurfaceParticleSystem::Initialize(VehicleController& vc, WheelComponent& wheelComponent) {
    _vc = &vc;
    _wheelComponent = &wheelComponent;
    const Ref<GroundDetectionPreset> preset = vc.groundDetection->groundDetectionPreset;
    // Both emitters stay null in these cases. The routines use wheelInterface untested, and may do
    // so because an emitter is only made when the wheel has one.
    if (!vc.groundDetection->state.isEnabled || !preset || !wheelComponent.wheelInterface)
        return;

    WheelInterface& wheel = *wheelComponent.wheelInterface;
    if (preset->particlePrefab)
        particlePS = AttachEmitter(*preset->particlePrefab, "SurfaceParticles", wheel, wheel.SpringMaxLength());
    else
        vc.LogOnce(LogLevel::Warning, "Smoke Prefab is null, wheel slip will not produce particles.");
    // The chunk emitter sits lower by the wheel's radius, at the tyre's lowest point with the
    // spring fully extended. UpdateChunks then moves it with the actual spring length.
    if (preset->chunkPrefab)
        chunkPS = AttachEmitter(*preset->chunkPrefab, "SurfaceChunks", wheel, wheel.SpringMaxLength() + wheel.Radius());
    else
        vc.LogOnce(LogLevel::Warning, "Dust Prefab is null, there will be no surface dust.");
}

void SurfaceParticleSystem::Enable() {
    Disable(); // a vehicle component may be enabled twice
    _particleCoroutine = _vc->StartRoutine(UpdateParticlesCoroutine());
    _chunkCoroutine = _vc->StartRoutine(UpdateChunksCoroutine());
    for (const Ref<ParticleSystem>& system : {particlePS, chunkPS})
        if (system)
            system->Play();
}

void SurfaceParticleSystem::Disable() {
    _particleCoroutine.Stop();
    _chunkCoroutine.Stop();
    for (const Ref<ParticleSystem>& system : {particlePS, chunkPS})
        if (system)
            system->Stop();
}

Routine SurfaceParticleSystem::UpdateParticlesCoroutine() {
    for (;;) {
        co_await Seconds{k_ParticleInterval};
        if (particlePS)
            UpdateParticles(*particlePS, *_wheelComponent->wheelInterface);
    }
}

Routine SurfaceParticleSystem::UpdateChunksCoroutine() {
    for (;;) {
        co_await Seconds{k_ChunkInterval};
        if (chunkPS)
            UpdateChunks(*chunkPS, *_wheelComponent->wheelInterface);
    }
}

const SurfacePreset* SurfaceParticleSystem::TouchedSurface() const {
    // A wheel in the air and a wheel without a surface preset both give null, and the callers then
    // set the rates to 0.
    return _wheelComponent->wheelInterface->IsGrounded() ? _wheelComponent->surfacePreset.Get() : nullptr;
}

void SurfaceParticleSystem::UpdateParticles(ParticleSystem& particles, const WheelInterface& wheel) {
    const SurfacePreset* surface = TouchedSurface();
    if (!surface || !surface->emitParticles)
        return SetRates(particles, 0, 0);
    particles.startColor = surface->particleColor;
    particles.startSize = surface->particleSize * particleSizeCoeff;
    particles.startLifetime = Lifetime(surface->particleLifeDistance, wheel, 2, surface->maxParticleLifetime);
    // Dust depends on the vehicle's speed alone, smoke on the wheel's slip.
    if (surface->particleType == ParticleType::Dust)
        EmitDust(particles, *surface);
    else
        EmitSmoke(particles, *surface, wheel);
}

void SurfaceParticleSystem::EmitDust(ParticleSystem& particles, const SurfacePreset& surface) const {
    // The factor is 0 up to 0.4 m/s, 0.5 at 4.4 m/s and 1 from 8.4 m/s.
    const float rate = Clamp01(0.125f * _vc->Speed() - 0.05f) * surface.maxParticleEmissionRateOverDistance;
    // This replaces the start colour set by the caller. Opacity reaches its maximum at a rate of
    // 0.5, and emissionRateCoeff does not affect it.
    particles.startColor = surface.particleColor.WithAlpha(Clamp01(2 * rate) * surface.particleMaxAlpha);
    SetRates(particles, rate * emissionRateCoeff, 0);
}

void SurfaceParticleSystem::EmitSmoke(ParticleSystem& particles, const SurfacePreset& surface,
                                      const WheelInterface& wheel) {
    const bool slides = wheel.IsSkiddingLaterally(), spins = wheel.IsSkiddingLongitudinally();
    const bool standsStill = _vc->Speed() < 0.5f && _vc->AngularVelocityMagnitude() < 0.5f;
    // Both the speed and the turning must be low to count as standing still, so a vehicle spinning
    // on the spot still smokes. The smoothed rate is not reset here, so the next slide continues
    // from it.
    if ((!slides && !spins) || standsStill)
        return SetRates(particles, 0, 0);

    // A direction counts only while the wheel is skidding in it. In binary mode its slip is taken
    // as 1, so one skidding direction with a coefficient of 1 already gives the full rate.
    const float lateral = slides ? lateralSlipCoeff * (binaryEmission ? 1 : wheel.NormalizedLateralSlip()) : 0;
    const float along = spins ? longitudinalSlipCoeff * (binaryEmission ? 1 : wheel.NormalizedLongitudinalSlip()) : 0;
    const float target = Clamp01(lateral + along) * surface.maxParticleEmissionRateOverDistance;
    // Each step closes 5 % of the gap: towards a target of 10 the rate goes 0, 0.5, 0.975, and
    // after 20 steps, about a second, it is near 6.4. The step matches the routine's interval, so
    // changing that interval keeps roughly the same pace.
    _smokeEmissionRate = binaryEmission ? target : Lerp(_smokeEmissionRate, target, k_ParticleInterval);
    particles.startColor = surface.particleColor.WithAlpha(Clamp01(_smokeEmissionRate) * surface.particleMaxAlpha);

    // By the second while the vehicle is slow, by the metre from about 3 m/s.
    const float rate = _smokeEmissionRate * emissionRateCoeff, moving = Clamp01(0.33f * _vc->Speed());
    // The two shares always add up to the whole rate; at 1.5 m/s each is about half.
    SetRates(particles, rate * moving, rate * (1 - moving));
}

void SurfaceParticleSystem::UpdateChunks(ParticleSystem& chunks, const WheelInterface& wheel) const {
    const SurfacePreset* surface = TouchedSurface();
    if (!surface || !surface->emitChunks)
        return SetRates(chunks, 0, 0);
    // The emitter follows the suspension to stay at the tyre's lowest point: a spring length of
    // 0.2 and a radius of 0.3 put it at -0.5.
    chunks.GetObject().SetLocalPosition({0, -(wheel.SpringLength() + wheel.Radius()), 0});
    chunks.startLifetime = Lifetime(surface->chunkLifeDistance, wheel, 0.2f, surface->maxChunkLifetime);

    const float angularVelocity = _wheelComponent->outputAngularVelocity;
    // With a radius of 0.3 m the limit is a tread speed of 1.5 m/s, in either direction of
    // rotation.
    if (std::abs(angularVelocity) < k_SlowestThrowingWheel)
        return SetRates(chunks, 0, 0);
    // Chunks leave at a fifth of the tread speed: 50 rad/s at 0.3 m is 15 m/s, which gives 3 m/s.
    // The sign follows the rotation.
    chunks.startSpeed = angularVelocity * wheel.Radius() * 0.2f;
    // Wheel spin weighs more than sliding: a longitudinal slip of 1 with a lateral slip of 0.5
    // gives 0.85 of the surface's maximum rate. Without slip nothing is thrown.
    const float slip = 0.7f * wheel.NormalizedLongitudinalSlip() + 0.3f * wheel.NormalizedLateralSlip();
    SetRates(chunks, slip * surface->maxChunkEmissionRateOverDistance, 0);
}

} // namespace game
