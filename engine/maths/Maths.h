// Numbers, vectors and rotations. x right, y up, z forward, left-handed; a positive yaw turns forward towards right.
// Angles are degrees unless a name says otherwise. Vectors start as zero, rotations and matrices as identity.
#pragma once

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

#include <algorithm>
#include <cmath>
#include <limits>
#include <string>

namespace engine {

using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Vec2i = glm::ivec2;
using Vec3i = glm::ivec3;
using Quat = glm::quat; // its constructor takes w first
using Mat3 = glm::mat3;
using Mat4 = glm::mat4;

inline constexpr float k_Pi = 3.14159265358979f;
inline constexpr float k_DegreesToRadians = k_Pi / 180;
inline constexpr float k_RadiansToDegrees = 180 / k_Pi;
inline constexpr float k_Infinity = std::numeric_limits<float>::infinity();
inline constexpr float k_KmhPerMetrePerSecond = 3.6f;

inline constexpr Vec3 k_Right{1, 0, 0};
inline constexpr Vec3 k_Up{0, 1, 0};
inline constexpr Vec3 k_Forward{0, 0, 1};

// Numbers. Not-a-number passes through a clamp, and the ends need not be in order.
template <class T>
constexpr T Clamp(T value, std::type_identity_t<T> low, std::type_identity_t<T> high) {
    return value < low ? low : value > high ? high : value;
}
constexpr float Clamp01(float value) {
    return Clamp(value, 0, 1);
}
constexpr float Sign(float value) { // 1 for 0
    return value >= 0 ? 1.0f : -1.0f;
}
constexpr float Square(float value) {
    return value * value;
}
template <class T>
constexpr auto LerpUnclamped(const T& from, const std::type_identity_t<T>& to, float t) {
    return from + (to - from) * t;
}
template <class T>
constexpr auto Lerp(const T& from, const std::type_identity_t<T>& to, float t)
    requires(!std::is_integral_v<T>)
{
    return LerpUnclamped(from, to, Clamp01(t));
}
constexpr float Lerp(float from, float to, float t) {
    return LerpUnclamped(from, to, Clamp01(t));
}
constexpr float InverseLerp(float from, float to, float value) { // clamped; 0 when the ends are equal
    return from == to ? 0 : Clamp01((value - from) / (to - from));
}
constexpr float SmoothStep(float t) { // 3t² - 2t³ of the clamped t
    t = Clamp01(t);
    return t * t * (3 - 2 * t);
}
inline float MoveTowards(float current, float target, float maxStep) {
    return std::abs(target - current) <= maxStep ? target : current + Sign(target - current) * maxStep;
}
inline int RoundToInt(float value) { // halves go to the even number
    return int(std::lrint(value));
}
inline int FloorToInt(float value) {
    return int(std::floor(value));
}
inline int CeilToInt(float value) {
    return int(std::ceil(value));
}
inline float Repeat(float value, float length) { // into 0 to length
    return Clamp(value - std::floor(value / length) * length, 0, length);
}
float DeltaAngle(float from, float to); // the short way, above -180 up to 180
bool Near(float a, float b);            // equal but for rounding

// Critically damped smoothing; the caller keeps the velocity between calls.
float SmoothDamp(float current, float target, float& velocity, float smoothTime, float dt, float maxSpeed = k_Infinity);
Vec3 SmoothDamp(Vec3 current, Vec3 target, Vec3& velocity, float smoothTime, float dt, float maxSpeed = k_Infinity);

// Vectors.
template <int N>
using Vector = glm::vec<N, float>;
template <int N>
float Dot(const Vector<N>& a, const Vector<N>& b) {
    return glm::dot(a, b);
}
template <int N>
float LengthSquared(const Vector<N>& v) {
    return glm::dot(v, v);
}
template <int N>
float Length(const Vector<N>& v) {
    return std::sqrt(glm::dot(v, v));
}
template <int N>
float Distance(const Vector<N>& a, const Vector<N>& b) {
    return Length(a - b);
}
template <int N>
Vector<N> Normalized(const Vector<N>& v) { // zero for a length of 1e-5 or less
    const float length = Length(v);
    return length > 1e-5f ? v / length : Vector<N>(0);
}
template <int N>
Vector<N> ClampLength(const Vector<N>& v, float maxLength) {
    return LengthSquared(v) > maxLength * maxLength ? v * (maxLength / Length(v)) : v;
}
template <int N>
Vector<N> MoveTowards(const Vector<N>& current, const Vector<N>& target, float maxStep) {
    return Distance(current, target) <= maxStep ? target : current + ClampLength(target - current, maxStep);
}
template <int N>
bool Near(const Vector<N>& a, const Vector<N>& b) {
    return LengthSquared(a - b) < 1e-10f;
}
inline Vec3 Cross(const Vec3& a, const Vec3& b) {
    return glm::cross(a, b);
}
Vec3 Project(const Vec3& v, const Vec3& onto);
Vec3 ProjectOnPlane(const Vec3& v, const Vec3& normal);
float Angle(const Vec3& a, const Vec3& b);
float SignedAngle(const Vec3& from, const Vec3& to, const Vec3& axis);

// Rotations. Euler angles apply z, then x, then y, and read back in [0, 360).
Quat FromEuler(const Vec3& degrees);
inline Quat FromEuler(float x, float y, float z) {
    return FromEuler(Vec3(x, y, z));
}
Vec3 ToEuler(const Quat& rotation);
Quat AngleAxis(float degrees, const Vec3& axis);
Quat LookRotation(const Vec3& forward, const Vec3& up = k_Up);
Quat FromToRotation(const Vec3& from, const Vec3& to);
inline Quat Inverse(const Quat& rotation) {
    return glm::conjugate(rotation);
}
Quat Slerp(const Quat& from, const Quat& to, float t); // both the short way, t clamped
Quat Nlerp(const Quat& from, const Quat& to, float t);
float Angle(const Quat& a, const Quat& b);
bool Near(const Quat& a, const Quat& b);

// Scale, then rotation, then position.
Mat4 ComposeMatrix(const Vec3& position, const Quat& rotation, const Vec3& scale = Vec3(1));

} // namespace engine

namespace glm {
// "(x, y, z)" with two decimals, for Format.
std::string ToText(const vec2& v);
std::string ToText(const vec3& v);
std::string ToText(const ivec3& v);
} // namespace glm
