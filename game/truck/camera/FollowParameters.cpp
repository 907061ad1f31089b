/*
 * Blends and adjusts camera framings. Offsets are taken apart into yaw, elevation and length,
 * changed there and put together again, which keeps a blend on an arc where a straight line could
 * pass through the target.
 */
#include "game/truck/camera/FollowParameters.h"

namespace game {
namespace {

constexpr float k_ShortestOffset = 1e-4f; // m; a shorter one has no direction
constexpr float k_HighestElevation = 89;

struct Spherical {
    static Spherical Of(const Vec3& offset) {
        const float length = Length(offset);
        return {std::atan2(offset.x, offset.z) * k_RadiansToDegrees,
                std::asin(Clamp(offset.y / length, -1, 1)) * k_RadiansToDegrees, length};
    }
    // Undoes Of; the elevation is negated because a positive pitch tips forward downwards.
    Vec3 ToOffset() const { return FromEuler(-elevation, yaw, 0) * k_Forward * length; }

    float yaw, elevation, length;
};

Vec3 Swing(const Vec3& a, const Vec3& b, float t) {
    // Without a direction there is no arc, and a zero length would be divided by, so these blend
    // in a straight line.
    if (Length(a) < k_ShortestOffset || Length(b) < k_ShortestOffset)
        return Lerp(a, b, t);
    const Spherical from = Spherical::Of(a), to = Spherical::Of(b);
    // Length blends by ratio: halfway from 4 m to 9 m is 4 * sqrt(9 / 4) = 6 m. Yaw goes the short
    // way, from 170 to -170 degrees through 180.
    return Spherical{from.yaw + t * DeltaAngle(from.yaw, to.yaw), Lerp(from.elevation, to.elevation, t),
                     from.length * std::pow(to.length / from.length, t)}
        .ToOffset();
}

} // namespace

DESCRIBE(FollowParameters) {
    FIELD(Dutch);
    FIELD(FollowOffset);
    FIELD(TrackedObjectOffset);
}

void FollowParameters::Lerp(FollowParameters& output, const FollowParameters& a, const FollowParameters& b, float t) {
    output.Dutch = engine::Lerp(a.Dutch, b.Dutch, t);
    output.FollowOffset = Swing(a.FollowOffset, b.FollowOffset, Clamp01(t));
    output.TrackedObjectOffset = engine::Lerp(a.TrackedObjectOffset, b.TrackedObjectOffset, t);
}

bool FollowParameters::IsSet() const {
    return Dutch != 0 || !Near(FollowOffset, Vec3(0)) || !Near(TrackedObjectOffset, Vec3(0));
}

void FollowParameters::RaiseElevation(float degrees) {
    if (degrees == 0 || Length(FollowOffset) < k_ShortestOffset)
        return;
    Spherical offset = Spherical::Of(FollowOffset);
    // Stopping short of 90 keeps a level part in the offset, from which the yaw can be read again:
    // 85 raised by 10 gives 89.
    offset.elevation = std::min(offset.elevation + degrees, k_HighestElevation);
    FollowOffset = offset.ToOffset();
}

} // namespace game
