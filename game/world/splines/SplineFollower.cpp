/*
 * Once a frame it advances a position along TargetSpline, poses the object there and, if asked to,
 * eases it towards the ground. A follower with a master has that one updated first, then places
 * itself at a fixed distance from the master's new position, so its own speed and slowdown play no
 * part. Speed is set in km/h, changes at once or through a tween, and becomes metres only when a
 * step is taken.
 */
#include "game/world/splines/SplineFollower.h"

#include "engine/animation/Tween.h"
#include "engine/physics/PhysicsQuery.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/SplineContainer.h"
#include "game/truck/PlayerCar.h"

namespace game {

DESCRIBE(SplineFollower) {
    BASE(Component);
    FIELD(SplineContainerIndex);
    FIELD(Direction);
    FIELD(DesiredSpeedKmh);
    FIELD(TargetSpline);
    FIELD(CurrentSplinePos);
    FIELD(StartDelay);
    FIELD(SlowdownDelay);
    FIELD(DistanceForSlowdown);
    FIELD(SlowdownPercent);
    FIELD(LookAheadObject);
    FIELD(LookAheadDistance);
    FIELD(ChangeSpeedDuration);
    FIELD(MasterFollower);
    FIELD(MasterOffsetInMeters);
    FIELD(ExtraOffsetInWorld);
    FIELD(ExtraRotationInWorld);
    FIELD(AnimOffsetInWorld);
    FIELD(AnimOffsetImpact);
    FIELD(SampleTerrainHeight);
    FIELD(SamplingDistance);
    FIELD(SamplingPositionImpact);
    FIELD(SamplingExcludedRigidbody);
    FIELD(m_SampledLayers);
    OPERATION(SetNewSpeedAnimated);
    OPERATION(SetNewSpeedInstantly);
    OPERATION(RestoreDefaultSpeedAnimated);
    OPERATION(RestoreDefaultSpeedInstantly);
    OPERATION(ForceWagonSplinePos);
}

void SplineFollower::SetNewSpeedAnimated(float kmh) {
    // An earlier tween would go on writing DesiredSpeedKmh beside the new one, so it has to end
    // first.
    if (m_SpeedSetter)
        m_SpeedSetter->Kill();
    m_SpeedSetter = Tween::Start(*this).To(DesiredSpeedKmh, kmh, ChangeSpeedDuration);
}

void SplineFollower::ForceWagonSplinePos(float t) {
    CurrentSplinePos = t;
    OnFrame();
}

void SplineFollower::OnFrame() {
    if (MasterFollower)
        MasterFollower->UpdateForFrame();
    UpdateForFrame();
}

void SplineFollower::UpdateForFrame() {
    // The frame number is stored before the update runs, so a master that several wagons ask for
    // moves once, for whoever asks first, and not again on its own turn.
    if (std::exchange(m_LastRefreshFrame, Clock::FrameNumber()) != Clock::FrameNumber())
        UpdateForTime(Clock::FrameTime());
}

void SplineFollower::UpdateForTime(float deltaTime) {
    if (StartDelay > 0) {
        // SlowdownDelay doesn't count down meanwhile: the two delays follow one another.
        StartDelay -= deltaTime;
        return;
    }
    if (SlowdownDelay > 0)
        SlowdownDelay -= deltaTime;
    if (!TargetSpline)
        return;

    const float start = MasterFollower ? MasterFollower->CurrentSplinePos : CurrentSplinePos;
    const float metres = MasterFollower ? MasterOffsetInMeters : CurrentSpeed() * deltaTime;
    CurrentSplinePos = TargetSpline->Advance(start, metres * Direction, SplineContainerIndex);

    Vec3 position = TargetSpline->Point(CurrentSplinePos, SplineContainerIndex) + ExtraOffsetInWorld +
                    AnimOffsetInWorld * Clamp01(AnimOffsetImpact);
    // Keeps the height reached so far, since SettleOnTerrain goes only a share of the way per
    // update. With the spline's height here, it would start over each time and never arrive.
    if (SampleTerrainHeight)
        position.y = GetObject().Position().y;
    GetObject().SetPose(position, FacingAt(CurrentSplinePos));
    if (LookAheadObject)
        LookAheadObject->SetRotation(
            FacingAt(TargetSpline->Advance(CurrentSplinePos, LookAheadDistance * Direction, SplineContainerIndex)));
    if (SampleTerrainHeight)
        SettleOnTerrain();
}

float SplineFollower::CurrentSpeed() const {
    const Ref<PlayerCar> truck = PlayerCar::ActiveInstance();
    const bool isSlowed = SlowdownDelay <= 0 && truck &&
                          Distance(truck->GetObject().Position(), GetObject().Position()) <= DistanceForSlowdown;
    // 40 km/h is about 11.1 m/s, and 9.4 with a slowdown of 15 percent.
    return DesiredSpeedKmh / k_KmhPerMetrePerSecond * (isSlowed ? 1 - SlowdownPercent / 100 : 1);
}

Quat SplineFollower::FacingAt(float t) const {
    return LookRotation(TargetSpline->Tangent(t, SplineContainerIndex) * Direction) * FromEuler(ExtraRotationInWorld);
}

void SplineFollower::SettleOnTerrain() {
    Object& object = GetObject();
    const Vec3 position = object.Position();
    float ground;
    if (SamplingDistance <= 0) {
        ground = SampleHeightAt(position);
    } else {
        const Vec3 ahead = ProjectOnPlane(object.Forward(), k_Up) * SamplingDistance;
        const float front = SampleHeightAt(position + ahead), back = SampleHeightAt(position - ahead);
        // With samples 2 m away on either side and the front 1 m higher, atan2(-1, 4) gives about
        // -14 degrees around the right axis.
        const Quat tilt =
            AngleAxis(std::atan2(back - front, 2 * SamplingDistance) * k_RadiansToDegrees, object.Right());
        const auto lean = [&](Object& it) {
            it.SetRotation(Slerp(it.Rotation(), tilt * it.Rotation(), SamplingPositionImpact));
        };
        lean(object);
        // An object that is its own look-ahead object must not lean twice.
        if (LookAheadObject && LookAheadObject != &object)
            lean(*LookAheadObject);
        ground = (front + back) / 2;
    }
    object.SetPosition({position.x, Lerp(position.y, ground, SamplingPositionImpact), position.z});
}

float SplineFollower::SampleHeightAt(const Vec3& point) const {
    constexpr float k_Reach = 10; // m, up and down
    const auto hit = PhysicsQuery::Ray(point + k_Up * k_Reach, -k_Up, 2 * k_Reach,
                                       {.layers = m_SampledLayers, .leaveOutBody = SamplingExcludedRigidbody.Get()});
    // Without a hit the point keeps its own height, so a gap in the ground pulls it nowhere.
    return hit ? hit->point.y : point.y;
}

} // namespace game
