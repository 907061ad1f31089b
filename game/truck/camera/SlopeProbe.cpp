/*
 * Measures slope from the vehicle's pose, its wheels and rays cast at the ground. NoseDownAngle
 * takes the body's pitch while a wheel touches, and otherwise fits a line to the ground below the
 * wheels; LookAheadAngle compares the ground at the front wheels with a point further along. Both
 * give no value rather than a guess when a ray they need finds nothing. The probe keeps a
 * reference to the body and a view of the wheels, so it must not outlive either.
 */
#include "game/truck/camera/SlopeProbe.h"

#include "engine/physics/PhysicsQuery.h"
#include "engine/physics/RigidBody.h"
#include "game/vehicle/powertrain/WheelComponent.h"
#include "game/vehicle/wheel/WheelController.h"

namespace game {
namespace {

constexpr float k_FrontAxleDepth = 0.25f; // m behind the foremost wheel within which one is a front wheel too

template <class Visitor>
void ForEachController(SlopeProbe::Wheels wheels, Visitor&& visit) {
    // Wheels with another kind of interface, or none, are passed over.
    for (const auto& wheel : wheels)
        if (const auto* controller = dynamic_cast<const WheelController*>(wheel->wheelInterface.Get()))
            visit(*controller);
}

} // namespace

SlopeProbe::SlopeProbe(const RigidBody& body, Wheels wheels, float reach)
    : m_Body(body), m_Wheels(wheels), m_Reach(reach) {
    // A level part shorter than 0.2, a pitch beyond about 78 degrees, is too short to give a
    // steady heading.
    if (const Vec3 level = ProjectOnPlane(body.GetObject().Forward(), k_Up); LengthSquared(level) >= 0.04f)
        m_Heading = Normalized(level);
}

std::optional<float> SlopeProbe::NoseDownAngle() const {
    const auto isGrounded = [](const auto& wheel) {
        return wheel->wheelInterface && wheel->wheelInterface->IsGrounded();
    };
    // A single grounded wheel is enough to trust the body's own pitch.
    if (std::ranges::none_of(m_Wheels, isGrounded))
        return FitGround();
    return -std::asin(Clamp(m_Body.GetObject().Forward().y, -1, 1)) * k_RadiansToDegrees;
}

// The least-squares line through the ground's height g below each wheel, over its place s along the heading.
std::optional<float> SlopeProbe::FitGround() const {
    if (m_Reach <= 0 || !m_Heading)
        return {};
    const Vec3 origin = m_Body.GetObject().Position();
    float count = 0, sumS = 0, sumG = 0, sumSS = 0, sumSG = 0;
    bool isComplete = true;
    ForEachController(m_Wheels, [&](const WheelController& wheel) {
        const std::optional<float> ground = GroundBelow(wheel);
        // One wheel without ground below voids the fit, since a line through the rest could be far
        // off at a cliff's edge.
        isComplete &= ground.has_value();
        const float s = Dot(wheel.WheelPosition() - origin, *m_Heading), g = ground.value_or(0) - origin.y;
        ++count;
        sumS += s;
        sumG += g;
        sumSS += s * s;
        sumSG += s * g;
    });
    if (!isComplete || count <= 1)
        return {};
    // The summed squared distance from the mean place. Two wheels 3 m apart give 4.5, two 1 m
    // apart only 0.5, too close together for a slope.
    const float spread = sumSS - Square(sumS) / count;
    if (spread < 1)
        return {};
    // Ground that falls 1 m between wheels 3 m apart has a gradient of -1.5 / 4.5, which comes out
    // as about 18.4 degrees downhill.
    return -std::atan((sumSG - sumG * sumS / count) / spread) * k_RadiansToDegrees;
}

std::optional<float> SlopeProbe::LookAheadAngle(float distance, float maxDrop) const {
    if (distance <= 0 || !m_Heading)
        return {};
    const auto along = [&](const WheelController& wheel) {
        return m_Body.GetObject().PointToLocal(wheel.WheelPosition()).z;
    };
    float foremost = -k_Infinity;
    ForEachController(m_Wheels, [&](const WheelController& wheel) { foremost = std::max(foremost, along(wheel)); });

    Vec3 axle(0);
    float count = 0, ground = 0;
    bool isComplete = true;
    LayerMask layers;
    ForEachController(m_Wheels, [&](const WheelController& wheel) {
        // The foremost place has to be known before this pass can pick out the front axle.
        if (along(wheel) < foremost - k_FrontAxleDepth)
            return;
        const std::optional<float> height = wheel.IsGrounded() ? wheel.HitPoint().y : GroundBelow(wheel);
        isComplete &= height.has_value();
        ++count;
        axle += wheel.WheelPosition();
        ground += height.value_or(0);
        layers = wheel.layerMask;
    });
    if (!isComplete || count == 0)
        return {};
    axle /= count;
    ground /= count;

    // A hit on the level way ahead is a wall or a rise, beyond which the ground says nothing about
    // a descent.
    if (Cast(axle, *m_Heading, distance, layers))
        return {};
    const Vec3 ahead = axle + *m_Heading * distance;
    // The ray starts at axle height, so that height is added to the drop allowed: 0.5 m above
    // ground and a drop of 4 m make 4.5 m.
    const std::optional<float> depth = Cast(ahead, -k_Up, std::max(axle.y - ground, 0.0f) + maxDrop, layers);
    if (!depth)
        return {};
    // If that ray hits at 3 m, the ground lies 2.5 m lower; over a distance of 5 m that is about
    // 26.6 degrees.
    return std::atan2(ground - (ahead.y - *depth), distance) * k_RadiansToDegrees;
}

std::optional<float> SlopeProbe::GroundBelow(const WheelController& wheel) const {
    const Vec3 centre = wheel.WheelPosition();
    if (const std::optional<float> depth = Cast(centre, -k_Up, m_Reach, wheel.layerMask))
        return centre.y - *depth;
    return {};
}

std::optional<float> SlopeProbe::Cast(const Vec3& from, const Vec3& direction, float length, LayerMask layers) const {
    // The vehicle's own body is left out, or rays from its wheels could stop at it.
    if (const auto hit = PhysicsQuery::Ray(from, direction, length, {.layers = layers, .leaveOutBody = &m_Body}))
        return hit->distance;
    return {};
}

} // namespace game
