/*
 * Weighs a point by its distance and its angle from the axis, and multiplies the two shares.
 */
#include "game/rendering/lights/FarHighlight.h"

namespace game {

DESCRIBE(FarHighlight) {
    BASE(Component);
    FIELD(AddedColor);
    FIELD(Range);
    FIELD(MostIntensiveRange);
    FIELD(FocusAngle);
    FIELD(FalloffAngle);
}

std::optional<float> FarHighlight::WeightAt(const Vec3& point) const {
    const Vec3 way = point - GetObject().Position();
    const float distance = Length(way);
    if (distance > Range)
        return {};
    const float angle = Angle(GetObject().Forward(), way);
    if (angle > FalloffAngle)
        return {};
    // By default the span is min(24, 6) = 6: the weight is 0 at 24 m, 0.5 at 27 and 1 at 30, or at
    // 18 and nearer.
    const float span = std::max(std::min(MostIntensiveRange, Range - MostIntensiveRange), 1e-6f);
    const float byAngle = angle < FocusAngle ? 1 : 1 - InverseLerp(FocusAngle, FalloffAngle, angle);
    return Clamp01(std::abs(MostIntensiveRange - distance) / span) * byAngle;
}

} // namespace game
