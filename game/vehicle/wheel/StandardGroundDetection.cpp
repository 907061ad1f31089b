/*
 * Looks for the ground below a wheel in two stages. One sphere of the wheel's radius goes first,
 * and a contact within the tyre's outline is taken as it is. Otherwise a row of casts from front
 * to rear picks the contact on which the wheel's centre would stand highest. Both stages cast into
 * a local hit, so the caller's is written only on success.
 */
#include "game/vehicle/wheel/StandardGroundDetection.h"

#include "engine/physics/GroundProbe.h"

namespace game {

namespace {

bool Cast(const WheelSweep& sweep, const Vec3& origin, float radius, float distance, WheelHit& hit) {
    CastHit found;
    if (!GroundProbe::Sweep(origin, -sweep.anchor.Up(), radius, distance, sweep.layerMask, sweep.ownBody, found))
        return false;
    hit = {found.collider, found.point, found.normal};
    return true;
}

bool IsUnderTyre(const WheelSweep& sweep, const Vec3& point) {
    // In the anchor's frame x runs across the tyre and z along it; the steer angle is left out
    // here.
    const Vec3 offset = (point - sweep.origin) * sweep.anchor.axes;
    return std::abs(offset.x) <= 0.5f * sweep.width && std::abs(offset.z) <= sweep.radius;
}

// From the front of the tyre round its underside to the rear; the hit that lifts the wheel most counts.
bool CastAlongTread(const WheelSweep& sweep, WheelHit& hit) {
    const float halfWidth = 0.5f * sweep.width;
    const bool usesRays = sweep.width <= 0 || 5 * sweep.width < sweep.radius;
    // The last bit makes the count odd, so that the middle cast starts at the lowest point of the
    // tyre. A radius of 0.35 and a width of 0.25 give 5.6, rounded to 6 and made 7.
    const int count = usesRays ? 11 : RoundToInt(2 * sweep.radius / halfWidth) | 1;
    const float radius = usesRays ? 0 : halfWidth;
    const float distance = usesRays ? sweep.distance + halfWidth : sweep.distance;
    const Vec3 ahead = sweep.anchor.axes * (AngleAxis(sweep.steerAngle, k_Up) * k_Forward);

    float highest = -k_Infinity;
    for (int i = 0; i < count; ++i) {
        const float angle = k_Pi * (count > 1 ? static_cast<float>(i) / static_cast<float>(count - 1) : 0.5f);
        const Vec3 offset = sweep.radius * (std::cos(angle) * ahead - std::sin(angle) * sweep.anchor.Up());
        WheelHit candidate;
        if (!Cast(sweep, sweep.origin + offset, radius, distance, candidate))
            continue;
        if (const float height = CenterHeightOn(sweep.anchor.ToLocal(candidate.point), sweep.radius);
            height > highest) {
            highest = height;
            hit = candidate;
        }
    }
    return highest > -k_Infinity;
}

} // namespace

DESCRIBE(StandardGroundDetection) {
    BASE(GroundDetectionBase);
    FIELD(forceMulticast);
}

bool StandardGroundDetection::WheelCast(const WheelSweep& sweep, WheelHit& hit) {
    WheelHit single;
    if (!Cast(sweep, sweep.origin, sweep.radius, sweep.distance, single))
        return forceMulticast && CastAlongTread(sweep, hit);
    if (!IsUnderTyre(sweep, single.point))
        return CastAlongTread(sweep, hit);
    hit = single;
    return true;
}

} // namespace game
