// Lifts the follow camera on steep descents and before drops, so that the player sees the ground ahead and below.
#pragma once

#include "game/Game.h"

namespace game {

class CameraZoom;
class PlayerCar;

class SlopeLift {
    DESCRIBED(SlopeLift)

    // Once a frame; the speed is in m/s.
    void Update(const CameraZoom& camera, float speed, bool snap);
    // A boost throws the nose about; the lift stays as it is meanwhile.
    void HoldForNitro(float effectDuration);

    float Factor() const { return m_SlopeLiftFactor; } // 0..1
    float Lifted(float height) const;                  // of a follow offset

    bool SlopeLiftEnabled = true;
    float SlopeLiftLerpTime = 1;          // s of smoothing while it rises
    float SlopeLiftReturnLerpTime = 2.5f; // and while it falls
    float SlopeLiftReturnDelay = 0.5f;    // s after the last rise before it falls
    float SlopeLiftReturnMaxSpeedLerpMultiplier = 0.5f;
    float SlopeLiftMaxCameraPitch = 52; // m: the follow offset's height at full lift
    float SlopeLiftMinSlopeAngle = 10, SlopeLiftMaxSlopeAngle = 35;
    float SlopeLiftMaxSpeedLerpMultiplier = 0.25f;
    float SlopeLiftMaxVehicleSpeed = 20; // m/s at which the two multipliers count in full
    bool SlopeLiftNoseDownOnly = true;
    bool SlopeLiftUseDirectionQuad = false; // lift only while the truck's quad faces away from the camera
    float SlopeLiftNitroHold = 1;           // s, at least
    float SlopeLiftAirProbeDistance = 10, SlopeLiftLookAheadDistance = 5, SlopeLiftLookAheadMaxDrop = 4; // m

private:
    bool IsSuspended(const CameraZoom& camera) const;
    std::optional<float> FindTarget(const CameraZoom& camera);
    bool QuadFacesAway(const CameraZoom& camera);
    void Approach(float target, float speed, float dt);

    float m_SlopeLiftFactor = 0, m_SlopeLiftVelocity = 0;
    float m_SlopeLiftHeldUntil = -k_Infinity, m_SlopeLiftLastRaiseTime = -k_Infinity; // game time
    Ref<PlayerCar> m_SlopeLiftQuadOwner;
    Ref<Object> m_SlopeLiftQuad;
};

} // namespace game
