// The follow camera, which frames every drive. It tells the virtual camera where to stand and what lens to use: by the
// truck's speed and direction, the slope, the player's own offsets and the zones that the truck is in.
#pragma once

#include "game/truck/camera/CameraShaker.h"
#include "game/truck/camera/CameraSide.h"
#include "game/truck/camera/FollowParameters.h"
#include "game/truck/camera/SlopeLift.h"
#include "game/truck/camera/UserCameraOffset.h"

namespace engine {
class RigidBody;
class VirtualCamera;
} // namespace engine

namespace game {

class BlurSource;

enum class CameraAngle { Forward, Backward };
DESCRIBE_ENUM(CameraAngle, Forward, Backward)

class CameraZoom final : public Component {
    DESCRIBED(CameraZoom)

    static Ref<CameraZoom> ActiveInstance() { return s_ActiveInstance; }
    static Ref<Camera> MainCameraForEffects();
    // Off while the interface covers the whole world.
    static void TurnCameraVisible(bool isVisible);
    static bool IsCameraVisible();
    static void ApplyShaderQuality();
    void UpdateShaderQuality() { ApplyShaderQuality(); }

    Ref<VirtualCamera> GetVirtualCamera() const;
    // The side with the player's orbit: 0 forward .. 1 backward.
    float NormalizedFacingAngle() const { return userOffset.Orbited(m_Side.Value()); }
    float SlopeLiftFactor() const { return slopeLift.Factor(); }
    void NotifyNitroUsed(float effectDuration) { slopeLift.HoldForNitro(effectDuration); }

    // The player's own orbit and pitch.
    void ApplyUserOffsetInput(Vec2 input, float deltaTime);
    void ApplyUserOffsetDrag(Vec2 pixels);
    static void ResetUserOffset() { UserCameraOffset::Reset(); }
    void ResetUserOffsetFromInput() { userOffset.ResetFromInput(); }
    bool IsUserAngleBlocked() const { return m_OverriddenCameraAngle || m_FrozenByZone || IsLockedByKillzone; }
    bool IsUserPitchBlocked() const { return IsFramingOverridden() || m_FrozenByZone || IsLockedByKillzone; }
    bool HasSignificantUserInput() const { return userOffset.HasSignificantInput(); }
    UserCameraMode CurrentUserCameraMode() const { return userOffset.Mode(BlockedOffsets()); }

    // After the truck was put elsewhere.
    void SnapDirectionToTarget();
    void WarpFollowTarget(const Vec3& displacement);
    void SetCameraDirectionImmediately(CameraAngle cameraDirection);
    // For two physics steps the camera jumps where it would blend, and the zones look anew where the truck is.
    void BeginZoneSnapWindow();
    static inline PerRun<Event<bool>> ZoneSnapWindowOpened; // whether it is the scene's start
    static inline PerRun<Event<>> ZoneSnapWindowClosing;

    // The zones' overrides; none clears one. Framings are not copied: clear them before they go.
    void SetLockedCameraAngle(std::optional<float> side) { m_OverriddenCameraAngle = side; }
    void SetLockedCameraZoom(std::optional<float> zoom) { m_OverriddenZoom = zoom; }
    void SetLockedMaxSpeedInfluence(std::optional<float> influence) { m_OverriddenMaxSpeedInfluence = influence; }
    void SetOverriddenCameraFollow(const FollowParameters* forward, const FollowParameters* backward);
    void SetFrozenByZone(bool isFrozen) { m_FrozenByZone = isFrozen; }
    bool IsFrozenByZone() const { return m_FrozenByZone; }
    bool IsFramingOverridden() const { return m_OverridenForwardFollow || m_OverridenBackwardFollow; }

    void RequestCameraShake(Ref<CameraShakeEffect> effect, Ref<Object> source) { m_Shaker.Request(effect, source); }
    void StopCameraShake(Ref<CameraShakeEffect> effect) { m_Shaker.Stop(effect); }
    Ref<CameraShakeEffect> CurrentShake() const { return m_Shaker.Current(); }

    // What it settles to at a speed in m/s, outside all zones.
    float ComputeZoomForSpeed(float speed) const;
    float ComputeMaxSpeedInterpolation(float speed) const;
    void SetToCamera(VirtualCamera& camera, const FollowParameters& framing) const;

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnPhysicsStep() override;
    void OnFrame() override;
    // As "_CameraView", "_CameraRight" and "_CameraUp".
    static void PublishView(const Camera& camera);
    void OnBeforeCameraRenders(Camera& camera) override;

    Ref<Camera> mainCamera;
    Ref<RigidBody> targetRigidbody;
    float minZoom = 20, maxZoom = 60;                // the lens at maximumSpeed, and at minimumSpeed
    float interpolationSpeed = 5;                    // per second, of the lens and the top-speed blend
    float minimumSpeed = 0, maximumSpeed = 10;       // m/s
    float MaxSpeedStart = 8.3333f, MaxSpeedEnd = 20; // m/s between which the top-speed framing blends in
    Ref<Object> Follow, LookAt;                      // they keep the truck's position and never turn
    Ref<Object> DirectionObject;                     // turns with the truck
    float CarDirectionDeadZone = 0.5f;               // share of 180 degrees
    float CarDirectionDuration = 2;                  // s
    float CarDirectionRetargetBlendDuration = 0.75f;
    float LockingZoneChangeDuration = 1;
    FollowParameters ForwardFollow, ForwardFollowForMaxSpeed, BackwardFollow, BackwardFollowForMaxSpeed;
    float MaxSpeedFOVMultiplier = 1;
    UserCameraOffset userOffset;
    SlopeLift slopeLift;

    float cameraLerp = 0;            // NormalizedFacingAngle as it was last applied
    bool IsLockedByKillzone = false; // it then keeps its last framing for the rest of the scene

private:
    UserCameraOffset::Blocked BlockedOffsets() const { return {IsUserAngleBlocked(), IsUserPitchBlocked()}; }
    void AdvanceZoneSnapWindow();
    void DetectZones();
    void UpdateLens(float speed, bool snap);
    float LensValue(float zoom, float topSpeedMultiplier, float topSpeedBlend) const;
    void UpdateSide(bool snap);
    float DirectionAngle() const;
    void TurnTo(float side);
    void SnapTo(float side);
    void ApplyFraming();

    static inline Ref<CameraZoom> s_ActiveInstance;

    Ref<BlurSource> m_BlurSource;
    CameraSide m_Side;
    CameraShaker m_Shaker{*this};
    std::optional<float> m_LastDirectionAngle;
    float m_StoredHorizontalDamping = 0, m_StoredVerticalDamping = 0; // the aim's, during a turn
    float m_CurrentMaxSpeedInterpolation = 0;
    std::optional<Vec3> m_LastBaseFollowOffset; // before slope lift and pitch

    std::optional<float> m_OverriddenCameraAngle, m_OverriddenZoom, m_OverriddenMaxSpeedInfluence;
    const FollowParameters* m_OverridenForwardFollow = nullptr;
    const FollowParameters* m_OverridenBackwardFollow = nullptr;
    FollowParameters m_FollowParametersBeforeOverride;
    float m_FollowInterpolation = 1; // from that framing to the present one
    Ref<Tween> m_CameraFollowOverrideSeq;
    bool m_FrozenByZone = false;

    int m_ZoneSnapStepsLeft = 0;
    bool m_ZoneSnapPending = false, m_ZoneSnapDetectPending = false, m_SceneStartDetectionPending = true;
};

} // namespace game
