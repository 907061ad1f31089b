/*
 * Works out a lift factor from the slope under and ahead of the truck, and raises the follow
 * offset's height by it. Update asks FindTarget for the factor wanted, and Approach smooths the
 * current one towards it. A missing target means hold the lift, while a target of 0 means let it
 * down, so the two must not be swapped. Lifted only reads the result.
 */
#include "game/truck/camera/SlopeLift.h"

#include "engine/physics/RigidBody.h"
#include "engine/render/camera/Camera.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/camera/CameraZoom.h"
#include "game/truck/camera/SlopeProbe.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/ground/WheelPhysicsModifier.h"
#include "game/vehicle/powertrain/Powertrain.h"

namespace game {
namespace {

SlopeProbe::Wheels WheelsOfPlayer() {
    const Ref<VehicleController> vehicle = PlayerCar::ActiveVehicle();
    // Without wheels the probe finds no angle, so the lift is held.
    if (!vehicle)
        return {};
    return vehicle->powertrain->wheels;
}

} // namespace

DESCRIBE(SlopeLift) {
    FIELD(SlopeLiftEnabled);
    FIELD(SlopeLiftLerpTime);
    FIELD(SlopeLiftReturnLerpTime);
    FIELD(SlopeLiftReturnDelay);
    FIELD(SlopeLiftReturnMaxSpeedLerpMultiplier);
    FIELD(SlopeLiftMaxCameraPitch);
    FIELD(SlopeLiftMinSlopeAngle);
    FIELD(SlopeLiftMaxSlopeAngle);
    FIELD(SlopeLiftMaxSpeedLerpMultiplier);
    FIELD(SlopeLiftMaxVehicleSpeed);
    FIELD(SlopeLiftNoseDownOnly);
    FIELD(SlopeLiftUseDirectionQuad);
    FIELD(SlopeLiftNitroHold);
    FIELD(SlopeLiftAirProbeDistance);
    FIELD(SlopeLiftLookAheadDistance);
    FIELD(SlopeLiftLookAheadMaxDrop);
}

void SlopeLift::Update(const CameraZoom& camera, float speed, bool snap) {
    if (!SlopeLiftEnabled) {
        m_SlopeLiftFactor = m_SlopeLiftVelocity = 0;
        return;
    }
    const std::optional<float> target = IsSuspended(camera) ? std::nullopt : FindTarget(camera);
    // A snap has no earlier lift worth holding, so here a missing target counts as 0.
    if (snap)
        m_SlopeLiftFactor = target.value_or(0);
    // The factor stays, but its speed is dropped so that smoothing starts from rest when a target
    // returns.
    if (!target)
        m_SlopeLiftVelocity = 0;
    else if (!snap && Clock::FrameTime() > 0)
        Approach(*target, speed, Clock::FrameTime());
}

void SlopeLift::HoldForNitro(float effectDuration) {
    m_SlopeLiftHeldUntil = Clock::GameTime() + std::max(SlopeLiftNitroHold, effectDuration);
}

float SlopeLift::Lifted(float height) const {
    // With a height of 10, a maximum of 52 and a factor of 0.5 this gives 31. A height already
    // above the maximum is left as it is.
    return Lerp(height, std::max(height, SlopeLiftMaxCameraPitch), m_SlopeLiftFactor);
}

bool SlopeLift::IsSuspended(const CameraZoom& camera) const {
    return camera.IsFrozenByZone() || Clock::GameTime() < m_SlopeLiftHeldUntil ||
           WheelPhysicsModifier::AreaLiquidSettings;
}

std::optional<float> SlopeLift::FindTarget(const CameraZoom& camera) {
    if (!camera.targetRigidbody)
        return {};
    const SlopeProbe probe(*camera.targetRigidbody, WheelsOfPlayer(), SlopeLiftAirProbeDistance);
    const std::optional<float> noseDown = probe.NoseDownAngle();
    if (!noseDown)
        return {};
    // An empty or reversed range can't be interpolated over; 0 lets the lift sink instead of
    // holding it.
    if (SlopeLiftMinSlopeAngle >= SlopeLiftMaxSlopeAngle)
        return 0;

    const float own = SlopeLiftNoseDownOnly ? *noseDown : std::abs(*noseDown);
    const float ahead = probe.LookAheadAngle(SlopeLiftLookAheadDistance, SlopeLiftLookAheadMaxDrop).value_or(own);
    // The steeper of the two angles counts: with limits of 10 and 35, 15 degrees here and 22.5
    // ahead give 12.5 / 25 = 0.5.
    const float target = InverseLerp(SlopeLiftMinSlopeAngle, SlopeLiftMaxSlopeAngle, std::max(own, ahead));
    return target > 0 && SlopeLiftUseDirectionQuad && !QuadFacesAway(camera) ? 0 : target;
}

bool SlopeLift::QuadFacesAway(const CameraZoom& camera) {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    // The tree is searched once for a new truck, and the outcome is kept even if no quad was
    // found.
    if (truck && truck != m_SlopeLiftQuadOwner) {
        m_SlopeLiftQuadOwner = truck;
        m_SlopeLiftQuad = nullptr;
        truck->GetObject().VisitTree([this](Object& part) {
            if (!m_SlopeLiftQuad && part.Name() == "DirectionQuad")
                m_SlopeLiftQuad = &part;
        });
    }
    // With nothing to judge by, the quad doesn't hold the lift back.
    if (!m_SlopeLiftQuad || !camera.mainCamera)
        return true;
    return Dot(m_SlopeLiftQuad->Forward(), m_SlopeLiftQuad->Position() - camera.mainCamera->GetObject().Position()) > 0;
}

void SlopeLift::Approach(float target, float speed, float dt) {
    // Equality counts as rising, so the return delay runs from the last frame in which the lift
    // was wanted at this height or higher.
    const bool rises = target >= m_SlopeLiftFactor;
    if (rises) {
        m_SlopeLiftLastRaiseTime = Clock::GameTime();
    } else if (Clock::GameTime() - m_SlopeLiftLastRaiseTime < SlopeLiftReturnDelay) {
        // Speed left from the rise would otherwise carry into the fall.
        m_SlopeLiftVelocity = 0;
        return;
    }
    const float haste = SlopeLiftMaxVehicleSpeed > 0 ? speed / SlopeLiftMaxVehicleSpeed : 0;
    // At half the full speed the default rise takes 1 * 0.625 s of smoothing and the return 2.5 *
    // 0.75 = 1.875 s.
    const float smoothTime = rises ? SlopeLiftLerpTime * Lerp(1, SlopeLiftMaxSpeedLerpMultiplier, haste)
                                   : SlopeLiftReturnLerpTime * Lerp(1, SlopeLiftReturnMaxSpeedLerpMultiplier, haste);
    m_SlopeLiftFactor =
        Clamp01(SmoothDamp(m_SlopeLiftFactor, target, m_SlopeLiftVelocity, std::max(smoothTime, 0.01f), dt));
}

} // namespace game
