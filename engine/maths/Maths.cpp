/*
 * Implements the longer helpers for numbers, vectors and rotations on top of glm. Angles are
 * degrees at the interface and radians only inside. Both forms of SmoothDamp share the Damp
 * template, and LookRotation falls back on FromToRotation. Input without a direction, such as a
 * zero axis, gives zero or the identity instead of a division by zero.
 */
#include "engine/maths/Maths.h"

#include "engine/core/Text.h"

namespace engine {

namespace {

// The closed form of a critically damped spring, its exponential replaced by a cubic; it never overshoots.
template <int N>
Vector<N> Damp(Vector<N> current, Vector<N> target, Vector<N>& velocity, float smoothTime, float dt, float maxSpeed) {
    // Leaves the velocity alone, so that motion resumes after a step of no time.
    if (dt <= 0)
        return current;
    smoothTime = std::max(smoothTime, 0.0001f);
    const float omega = 2 / smoothTime;
    const float x = omega * dt;
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    // Only this much of the gap pulls, which limits the speed: maxSpeed 2 and smoothTime 0.5 allow
    // 1 unit. The result below adds the rest of the gap back through current - offset.
    const Vector<N> offset = ClampLength(current - target, maxSpeed * smoothTime);
    const Vector<N> push = (velocity + omega * offset) * dt;
    velocity = (velocity - omega * push) * decay;
    const Vector<N> result = current - offset + (offset + push) * decay;
    // The product is positive only when the step went past the target as seen from the start; then
    // it lands on the target and stops.
    if (Dot(target - current, result - target) <= 0)
        return result;
    velocity = Vector<N>(0);
    return target;
}

Vec3 AnyPerpendicular(const Vec3& v) {
    // Switches axis when v is nearly vertical, where the cross product with up would vanish.
    return Normalized(Cross(std::abs(v.y) < 0.9f ? k_Up : k_Forward, v));
}

} // namespace

float DeltaAngle(float from, float to) {
    const float delta = Repeat(to - from, 360);
    // From 350 to 10, Repeat turns -340 into 20; from 10 to 350 it gives 340, which becomes -20.
    return delta > 180 ? delta - 360 : delta;
}

bool Near(float a, float b) {
    // The first test is needed for two zeros and for equal infinities. The tolerance is relative,
    // so a tiny number is not near zero.
    return a == b || std::abs(a - b) < 1e-6f * std::max(std::abs(a), std::abs(b));
}

float SmoothDamp(float current, float target, float& velocity, float smoothTime, float dt, float maxSpeed) {
    Vector<1> speed(velocity);
    const float result = Damp(Vector<1>(current), Vector<1>(target), speed, smoothTime, dt, maxSpeed).x;
    velocity = speed.x;
    return result;
}

Vec3 SmoothDamp(Vec3 current, Vec3 target, Vec3& velocity, float smoothTime, float dt, float maxSpeed) {
    return Damp(current, target, velocity, smoothTime, dt, maxSpeed);
}

Vec3 Project(const Vec3& v, const Vec3& onto) {
    const float lengthSquared = LengthSquared(onto);
    return lengthSquared > 0 ? onto * (Dot(v, onto) / lengthSquared) : Vec3(0);
}

Vec3 ProjectOnPlane(const Vec3& v, const Vec3& normal) {
    return v - Project(v, normal);
}

float Angle(const Vec3& a, const Vec3& b) {
    // Both terms carry the product of the lengths, so the vectors need not be normalized, and
    // atan2 stays accurate near 0 and 180 where an arc cosine does not.
    const float sine = Length(Cross(a, b)), cosine = Dot(a, b);
    return sine == 0 && cosine == 0 ? 0 : std::atan2(sine, cosine) * k_RadiansToDegrees;
}

float SignedAngle(const Vec3& from, const Vec3& to, const Vec3& axis) {
    // Opposite vectors have no cross product, and Sign gives 1 for 0, so they read as 180 rather
    // than -180.
    return Angle(from, to) * Sign(Dot(axis, Cross(from, to)));
}

Quat FromEuler(const Vec3& degrees) {
    const Vec3 radians = degrees * k_DegreesToRadians;
    return glm::angleAxis(radians.y, k_Up) * glm::angleAxis(radians.x, k_Right) * glm::angleAxis(radians.z, k_Forward);
}

Vec3 ToEuler(const Quat& rotation) {
    const glm::dmat3 m = glm::mat3_cast(glm::normalize(glm::dquat(rotation)));
    // The horizontal length of the turned forward axis, the cosine of the pitch. Near zero it no
    // longer tells the yaw, which then comes from the right axis.
    const double level = std::hypot(m[2].x, m[2].z);
    glm::dvec3 radians(std::atan2(-m[2].y, level), std::atan2(m[2].x, m[2].z), std::atan2(m[0].y, m[1].y));
    if (level < 1e-4) // straight up or down: yaw and roll are the same turn
        radians = {radians.x, std::atan2(-m[0].z, m[0].x), 0};
    Vec3 degrees(glm::degrees(radians));
    for (int axis = 0; axis < 3; ++axis) // rounding noise below zero must not read as 360
        degrees[axis] = degrees[axis] < -1e-4f ? degrees[axis] + 360 : std::max(0.0f, degrees[axis]);
    return degrees;
}

Quat AngleAxis(float degrees, const Vec3& axis) {
    const Vec3 unit = Normalized(axis);
    return unit == Vec3(0) ? Quat() : glm::angleAxis(degrees * k_DegreesToRadians, unit);
}

Quat LookRotation(const Vec3& forward, const Vec3& up) {
    const Vec3 z = Normalized(forward);
    const Vec3 x = Normalized(Cross(up, z));
    // No x axis means that up runs along forward or one of them is zero; the shortest turn from
    // k_Forward serves instead.
    return x == Vec3(0) ? FromToRotation(k_Forward, z) : glm::quat_cast(Mat3(x, Cross(z, x), z));
}

Quat FromToRotation(const Vec3& from, const Vec3& to) {
    const Vec3 a = Normalized(from), b = Normalized(to);
    const float cosine = Dot(a, b);
    // The sum 1 + cosine with the cross product is the half-angle quaternion before scaling: a
    // right angle gives w 1 and an axis of length 1, normalized to 0.7071 each. For opposite
    // vectors both vanish, so it makes a half turn about any perpendicular.
    return cosine < -0.999999f ? Quat(0, AnyPerpendicular(a)) : glm::normalize(Quat(1 + cosine, Cross(a, b)));
}

Quat Slerp(const Quat& from, const Quat& to, float t) {
    return glm::normalize(glm::slerp(from, to, Clamp01(t)));
}

Quat Nlerp(const Quat& from, const Quat& to, float t) {
    t = Clamp01(t);
    // A quaternion and its negative are the same rotation; the sign picks the nearer one.
    return glm::normalize(from * (1 - t) + to * (t * Sign(glm::dot(from, to))));
}

float Angle(const Quat& a, const Quat& b) {
    const Quat turn = Inverse(a) * b;
    // The absolute w takes the shorter way round, so the result lies between 0 and 180.
    return 2 * std::atan2(Length(Vec3(turn.x, turn.y, turn.z)), std::abs(turn.w)) * k_RadiansToDegrees;
}

bool Near(const Quat& a, const Quat& b) {
    // This allows a turn of about 0.16 degrees between the two.
    return std::abs(glm::dot(a, b)) > 0.999999f;
}

Mat4 ComposeMatrix(const Vec3& position, const Quat& rotation, const Vec3& scale) {
    const Mat3 axes = glm::mat3_cast(rotation);
    return {Vec4(axes[0] * scale.x, 0), Vec4(axes[1] * scale.y, 0), Vec4(axes[2] * scale.z, 0), Vec4(position, 1)};
}

} // namespace engine

std::string glm::ToText(const vec2& v) {
    return engine::Format("({:F2}, {:F2})", v.x, v.y);
}

std::string glm::ToText(const vec3& v) {
    return engine::Format("({:F2}, {:F2}, {:F2})", v.x, v.y, v.z);
}

std::string glm::ToText(const ivec3& v) {
    return engine::Format("({}, {}, {})", v.x, v.y, v.z);
}
