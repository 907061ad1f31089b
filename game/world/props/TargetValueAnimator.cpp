/*
 * A move is measured as one angle along the arc from startRotation to targetRotation. StartMove
 * fixes that arc, Approach speeds up along it, StartSettle turns the speed on arrival into a
 * damped swing, and Finish sets the exact target and goes idle. OnFrame takes waiting requests
 * before it advances the current phase.
 */
#include "game/world/props/TargetValueAnimator.h"

namespace game {

DESCRIBE(TargetValueAnimator) {
    BASE(Component);
    FIELD(Open);
    FIELD(Close);
    FIELD(TargetRotationOpen);
    FIELD(TargetRotationClose);
    FIELD(RotationSpeed);
    FIELD(RotationAcceleration);
    FIELD(OvershootAngle);
    FIELD(BounceDamping);
    OPERATION(PlayOpen);
    OPERATION(PlayClose);
    OPERATION(SnapToTarget);
    OPERATION(IsPlaying);
}

namespace {

constexpr float MinAngle = 0.01f, SettleThreshold = 0.05f; // degrees
constexpr float k_SameRotation = 0.999999f;                // their dot product

} // namespace

void TargetValueAnimator::OnFrame() {
    TakeRequests();
    if (phase == Phase::Approach)
        Approach(Clock::FrameTime());
    else if (phase == Phase::Settle)
        Settle(Clock::FrameTime());
}

void TargetValueAnimator::SnapToTarget() {
    // Requests come first, so a snap also completes a move that was asked for but not yet begun.
    TakeRequests();
    if (IsPlaying())
        Finish();
}

void TargetValueAnimator::TakeRequests() {
    if (std::exchange(Open, false))
        PlayOpen();
    if (std::exchange(Close, false))
        PlayClose();
}

void TargetValueAnimator::StartMove(const Vec3& euler) {
    const Quat target = FromEuler(euler);
    // Asking again for the target already under way must not restart the swing.
    if (IsPlaying() && glm::dot(target, targetRotation) > k_SameRotation)
        return;
    startRotation = GetObject().LocalRotation();
    targetRotation = target;
    // A quaternion and its negative are the same rotation, hence the absolute value. The arc
    // cosine gives half the angle: 0.7071 means 45, so 90 degrees. Rounding can push the dot
    // product above 1, where acos gives NaN, so near matches count as 0.
    const float closeness = std::abs(glm::dot(target, startRotation));
    totalAngle = closeness > k_SameRotation ? 0 : 2 * std::acos(closeness) * k_RadiansToDegrees;
    // Also keeps SetAngle from dividing by zero.
    if (totalAngle < MinAngle)
        return Finish();
    travelled = velocity = 0;
    phase = Phase::Approach;
}

void TargetValueAnimator::Approach(float seconds) {
    velocity =
        RotationAcceleration > 0 ? MoveTowards(velocity, RotationSpeed, RotationAcceleration * seconds) : RotationSpeed;
    travelled += velocity * seconds;
    if (travelled >= totalAngle)
        StartSettle(travelled - totalAngle);
    else
        SetAngle(travelled);
}

// A damped sine that leaves the target at the approach's speed, and whose first peak is the overshoot.
void TargetValueAnimator::StartSettle(float excessAngle) {
    if (OvershootAngle <= 0 || BounceDamping <= 0)
        return Finish();
    // One swing is half a period, pi radians, over which the envelope must shrink to
    // BounceDamping; that has to be below 1 for the swing to die out. With 0.4 the decay is about
    // 0.292 and the first peak lies at 1.287 radians. An overshoot of 5 degrees then needs an
    // amplitude of about 7.6.
    const float decayPerRadian = std::log(BounceDamping) / -k_Pi;
    const float firstPeak = std::atan2(1.0f, decayPerRadian);
    bounceAmplitude = OvershootAngle / (std::sin(firstPeak) * std::exp(-decayPerRadian * firstPeak));
    // At time 0 the sine's slope is amplitude times frequency, so this makes it equal to the
    // arrival speed and avoids a jolt.
    bounceFrequency = velocity / bounceAmplitude;
    bounceDecay = decayPerRadian * bounceFrequency;
    // The angle already run past the target becomes time in the swing, so no motion is lost on
    // this frame.
    bounceTime = excessAngle / velocity;
    phase = Phase::Settle;
    Settle(0);
}

void TargetValueAnimator::Settle(float seconds) {
    bounceTime += seconds;
    const float envelope = bounceAmplitude * std::exp(-bounceDecay * bounceTime);
    // Tests the envelope and not the angle, which passes through zero on every swing.
    if (envelope < SettleThreshold)
        Finish();
    else
        SetAngle(totalAngle + envelope * std::sin(bounceTime * bounceFrequency));
}

void TargetValueAnimator::Finish() {
    GetObject().SetLocalRotation(targetRotation);
    phase = Phase::Idle;
}

// Also beyond the target.
void TargetValueAnimator::SetAngle(float angle) const {
    GetObject().SetLocalRotation(glm::normalize(glm::slerp(startRotation, targetRotation, angle / totalAngle)));
}

} // namespace game
