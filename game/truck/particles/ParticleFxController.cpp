/*
 * Turns speed into emission rates, start speed and particle size, but only while the object counts
 * as being in a surface. Events set that state through SetWaterState, which applies the immediate
 * change; OnFrame then recomputes the values from the current speed. On leaving, a routine fades
 * the rate over distance while the rate over time drops at once. At the end of a frame
 * UpdateSuspension stops a system that has nothing to emit and restarts it when a rate rises
 * again.
 */
#include "game/truck/particles/ParticleFxController.h"

#include "engine/physics/RigidBody.h"
#include "engine/render/Texture.h"
#include "engine/render/particles/ParticleSystem.h"
#include "engine/scene/Validation.h"
#include "game/truck/surface/SurfaceDetector.h"
#include "game/vehicle/wheel/WheelInterface.h"
#include "game/water/WaterSurfaceController.h"

namespace game {
namespace {

// Playing and stopping here concerns this one system and leaves its child systems as they are.
constexpr auto k_Alone = ParticleSystem::Children::Untouched;

// With the limits 4 and 15, a speed of 9.5 gives 5.5 / 11 = 0.5. The lower bound on the divisor
// avoids a division by zero when both limits are equal; the result then jumps from 0 to 1 just
// above the limit.
float ShareOf(float value, float low, float high) {
    return Clamp01((value - low) / std::max(high - low, 0.0001f));
}

} // namespace

DESCRIBE(ParticleFxController) {
    BASE(Component);
    FIELD(targetRigidbody);
    FIELD(targetWheel);
    FIELD(VehicleMinSpeed);
    FIELD(VehicleMaxSpeed);
    FIELD(ForceInSurface);
    FIELD(ControlRod);
    FIELD(rodEmissionMax);
    FIELD(CurrentRodMultiplier);
    FIELD(lerpSpeed);
    FIELD(ControlRot);
    FIELD(rotEmissionMax);
    FIELD(WheelRotControlsRateOverTime);
    FIELD(WheelMinimumSpeed);
    FIELD(WheelMaximumSpeed);
    FIELD(MaxRateOverTime);
    FIELD(MaxCarSpeed);
    FIELD(startSpeedMultiplyOn);
    FIELD(startSpeedMultiply);
    FIELD(SizeMultiplyOn);
    FIELD(SizeMultiply);
    STATE(m_InSurface);
    OPERATION(SetWaterState);
    OPERATION(onEnterWater);
    OPERATION(onExitWater);
    OPERATION(OnWaterSurfaceEnter);
    OPERATION(OnSurfaceEntered);
    OPERATION(OnSurfaceExited);
}

void ParticleFxController::SetWaterState(bool inWater) {
    // A repeated report of the same state ends here, so it neither restarts a running fade nor
    // resets the rates.
    if (std::exchange(m_InSurface, inWater) == inWater)
        return;
    ParticleSystem& particles = Particles();
    // A fade left running would keep overwriting the rate set below. A stopped routine does not
    // reach its last line, so its flag is cleared here; otherwise the system could not count as
    // idle.
    m_EmissionFade.Stop();
    m_IsDecreasingEmission = false;
    if (inWater) {
        if (ControlRod)
            particles.rateOverDistance = rodEmissionMax * CurrentRodMultiplier;
        if (ControlRot && !WheelRotControlsRateOverTime)
            particles.rateOverTime = rotEmissionMax;
        if (SizeMultiplyOn)
            ApplySizeScaling(m_ReportedSpeed);
    } else {
        if (ControlRod && GetObject().IsActive())
            m_EmissionFade = StartRoutine(DecreaseEmissionManually());
        particles.rateOverTime = 0;
        RestoreBaseStartSize();
    }
}

void ParticleFxController::OnWaterSurfaceEnter(Ref<WaterSurfaceController> waterSurface) {
    // The texture is set before the state, because SetWaterState returns early when already in
    // water, and a change from one water surface to another must still show the new reflection.
    if (waterSurface && waterSurface->UsedReflectionTexture)
        for (const char* name : {"_MainTex", "_ShadowTex"})
            Particles().Properties().Set(name, waterSurface->UsedReflectionTexture);
    SetWaterState(true);
}

void ParticleFxController::OnSurfaceEntered(Ref<SurfaceDetector> detector) {
    m_LastSetter = detector;
    SetWaterState(true);
}

void ParticleFxController::OnSurfaceExited(Ref<SurfaceDetector> detector) {
    if (detector == m_LastSetter)
        SetWaterState(false);
}

// Undoes a suspension that was still recorded when the component was disabled, so that
// UpdateSuspension starts from a playing system.
void ParticleFxController::OnEnable() {
    m_IsDecreasingEmission = false;
    if (std::exchange(m_Suspended, false))
        Particles().Play(k_Alone);
}

void ParticleFxController::OnFrame() {
    ParticleSystem& particles = Particles();
    // The forced state is latched: after an exit event the next frame sets it again for as long as
    // ForceInSurface is on.
    m_InSurface |= ForceInSurface;
    const float bodySpeed = targetRigidbody ? Length(targetRigidbody->Velocity()) : 0;
    m_ReportedSpeed = targetWheel ? std::abs(targetWheel->AngularVelocity()) : bodySpeed;
    // Outside the surface the share is 0, which brings the controlled rates below to 0 as well.
    const float share = m_InSurface ? SpeedShare(m_ReportedSpeed) : 0;

    if (ControlRod)
        particles.rateOverDistance = rodEmissionMax * CurrentRodMultiplier * share;
    if (WheelRotControlsRateOverTime)
        particles.rateOverTime = WheelDrivenRate(bodySpeed);
    else if (ControlRot)
        particles.rateOverTime = rotEmissionMax * share;
    if (startSpeedMultiplyOn)
        particles.startSpeed = m_InSurface ? m_ReportedSpeed * startSpeedMultiply : 0;
    if (SizeMultiplyOn && m_InSurface)
        ApplySizeScaling(m_ReportedSpeed);
    else
        RestoreBaseStartSize();
    UpdateSuspension();
}

// Without OnFrame nothing here would wake a suspended system, so it is left playing. m_Suspended
// stays set for OnEnable to clear.
void ParticleFxController::OnDisable() {
    if (m_Suspended)
        Particles().Play(k_Alone);
}

void ParticleFxController::Validate(Validation& validation) {
    if (!Get<ParticleSystem>())
        validation.Error("there is no ParticleSystem on its object");
}

// The first call records the authored start size, so it has to come before any scaling. The size
// and suspension methods use m_ParticleSystem directly and rely on their callers having called
// this first.
ParticleSystem& ParticleFxController::Particles() {
    if (!m_ParticleSystem) {
        m_ParticleSystem = Get<ParticleSystem>();
        m_BaseSize = m_ParticleSystem->startSize;
    }
    return *m_ParticleSystem;
}

float ParticleFxController::SpeedShare(float speed) const {
    return ShareOf(speed, VehicleMinSpeed, VehicleMaxSpeed);
}

// With the default limits 0 and 100 and a maximum rate of 50, a wheel at 40 rad/s gives 20
// particles a second. Without a body its speed counts as 0.
float ParticleFxController::WheelDrivenRate(float bodySpeed) const {
    if (!m_InSurface || !targetWheel || bodySpeed >= MaxCarSpeed)
        return 0;
    return MaxRateOverTime * ShareOf(m_ReportedSpeed, WheelMinimumSpeed, WheelMaximumSpeed);
}

void ParticleFxController::ApplySizeScaling(float currentSpeed) {
    // Scales from the recorded base and not from the current size, so repeated frames do not
    // compound. With SizeMultiply 2 and a speed share of 0.5 the factor is 1.5, and a base of 1 to
    // 3 becomes 1.5 to 4.5.
    const float factor = Lerp(1.0f, SizeMultiply, SpeedShare(currentSpeed));
    m_ParticleSystem->startSize = {factor * m_BaseSize.min, factor * m_BaseSize.max};
}

void ParticleFxController::RestoreBaseStartSize() {
    m_ParticleSystem->startSize = m_BaseSize;
}

void ParticleFxController::UpdateSuspension() {
    ParticleSystem& particles = *m_ParticleSystem;
    // During a fade the rate over distance may read 0 here although the routine is about to raise
    // it again, hence the separate flag. A system with a burst is never idle.
    const bool isIdle = !m_IsDecreasingEmission && particles.rateOverTime <= IdleEmissionRate &&
                        particles.rateOverDistance <= IdleEmissionRate && particles.burst == 0;
    // Waits until the last living particle is gone, so stopping cuts nothing off.
    if (isIdle && !m_Suspended && particles.ParticleCount() == 0) {
        particles.Stop(k_Alone);
        m_Suspended = true;
    } else if (!isIdle && std::exchange(m_Suspended, false)) {
        particles.Play(k_Alone);
    }
}

// Routines resume after the frame callback, which writes 0 outside the surface: so the faded rate is what counts.
Routine ParticleFxController::DecreaseEmissionManually() {
    m_IsDecreasingEmission = true;
    // The rate shrinks by a proportion, so it would approach 0 without reaching it; the loop ends
    // at IdleEmissionRate and the rest is dropped. With lerpSpeed 1 and frames of 0.02 s, 10
    // becomes 9.8, then 9.604. The clamp keeps a long frame from making the rate negative.
    for (float rate = m_ParticleSystem->rateOverDistance; rate > IdleEmissionRate;) {
        rate *= 1 - Clamp01(lerpSpeed * Clock::FrameTime());
        m_ParticleSystem->rateOverDistance = rate;
        co_await NextFrame{};
    }
    m_ParticleSystem->rateOverDistance = 0;
    m_IsDecreasingEmission = false;
}

} // namespace game
