// Moves its object along a spline, alone or at a fixed distance from another follower, as a wagon is from its engine.
#pragma once

#include "game/Game.h"

namespace engine {
class RigidBody;
class SplineContainer;
class Tween;
} // namespace engine

namespace game {

class SplineFollower final : public Component {
    DESCRIBED(SplineFollower)

    void SetNewSpeedAnimated(float kmh);
    void SetNewSpeedInstantly(float kmh) { DesiredSpeedKmh = kmh; }
    void RestoreDefaultSpeedAnimated() { SetNewSpeedAnimated(m_DefaultSpeed); }
    void RestoreDefaultSpeedInstantly() { SetNewSpeedInstantly(m_DefaultSpeed); }

    void UpdateForTime(float deltaTime);
    void UpdateForFrame(); // at most once a frame
    void ForceWagonSplinePos(float t);
    // 1 while it moves towards the spline's end, -1 towards its start.
    float TravelSign() const { return Sign(Direction) * Sign(DesiredSpeedKmh); }

    void OnCreate() override { m_DefaultSpeed = DesiredSpeedKmh; }

    Ref<SplineContainer> TargetSpline;
    int SplineContainerIndex = 0;
    float Direction = 1; // -1 also turns it round
    float DesiredSpeedKmh = 40;
    float CurrentSplinePos = 0;
    float StartDelay = 0;             // s
    float ChangeSpeedDuration = 1.5f; // s

    // Once the delay is over, it goes slower near the truck.
    float SlowdownDelay = 10, DistanceForSlowdown = 10, SlowdownPercent = 15;

    Ref<Object> LookAheadObject; // is turned along the curve ahead
    float LookAheadDistance = 2;
    Ref<SplineFollower> MasterFollower;
    float MasterOffsetInMeters = 0;

    Vec3 ExtraOffsetInWorld{0}, ExtraRotationInWorld{0}, AnimOffsetInWorld{0};
    float AnimOffsetImpact = 0; // the weight of AnimOffsetInWorld

    bool SampleTerrainHeight = false;
    float SamplingDistance = 0;          // to the samples before and behind it; 0 takes one, and doesn't tilt
    float SamplingPositionImpact = 0.3f; // the share of the way to the ground that an update goes
    Ref<RigidBody> SamplingExcludedRigidbody;

private:
    void OnFrame() override;
    float CurrentSpeed() const; // m/s
    Quat FacingAt(float t) const;
    void SettleOnTerrain();
    float SampleHeightAt(const Vec3& point) const;

    LayerMask m_SampledLayers = LayerMask::Of(Layer::Default, Layer::Ground, Layer::HidesTruck, Layer::Obstacles);

    Ref<Tween> m_SpeedSetter;
    float m_DefaultSpeed = 0;
    int m_LastRefreshFrame = -1;
};

} // namespace game
