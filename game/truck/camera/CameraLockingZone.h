// A trigger volume that takes over the follow camera's side, zoom or framing, or stops it, while the truck is inside.
// Where zones overlap, each of these comes from the zone of the highest priority that forces it.
#pragma once

#include "game/truck/camera/FollowParameters.h"

namespace game {

class CameraLockingZone final : public Component {
    DESCRIBED(CameraLockingZone)

    static void OnStartup();
    static void CleanupForNewScene();
    // Before the truck is moved. The zones that it is in let go of the camera, unless it lands in them again.
    static void ResetForTeleport();

    const FollowParameters& ActiveForwardParams() const;
    const FollowParameters& ActiveBackwardParams() const;
    bool Overlaps(const Collider& other) const;

    void OnTriggerEnter(Collider& other) override { OnTriggerStay(other); }
    void OnTriggerStay(Collider& other) override;
    void OnTriggerExit(Collider& other) override;
    void OnDisable() override;

    int ZonePriority = 0;
    bool ForceCameraInterpolation = true;
    float LockedCameraInterpolation = 0.5f; // the side: 0 forward .. 1 backward
    bool ForceCameraZoom = true;
    float LockedCameraZoom = 0.5f; // 0 the lens at rest .. 1 that at speed
    float MaxSpeedInfluence = 1;   // factor on the camera's MaxSpeedFOVMultiplier
    bool ForceBodyParameters = false;
    FollowParameters ForwardParams, BackwardParams;
    FollowParameters ForwardParamsWithEnemy, BackwardParamsWithEnemy; // optional
    bool ForciblyStopCamera = false;

private:
    using Zones = std::vector<Ref<CameraLockingZone>>;

    static void OnSnapWindowOpened(bool sceneStart);
    static void OnSnapWindowClosing();
    static void ApplyActivatedZones();

    void Activate();
    void QueueExit();
    void ApplyExit() const;

    static inline PerRun<Zones> s_ActivatedZones; // highest priority first
    static inline PerRun<Zones> s_ZonesToExit;    // left by a jump; they let go when the snap window closes

    // A stopping zone in which a scene starts doesn't act until the truck has left it, or backs up in it.
    bool m_IgnoredUntilExit = false;
    Vec3 m_IgnoreStartPosition{0}, m_IgnoreStartForward = k_Forward;
};

} // namespace game
