// PlayerCar: clinging to the ground with sticky tyres. The wheels reach further, and a skyhook holds the body to them.
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "game/truck/PlayerCar.h"
#include "game/vehicle/Steering.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/Powertrain.h"
#include "game/vehicle/wheel/WheelController.h"

namespace game {

namespace {
constexpr float k_SteeringLock = 50;      // degrees, with a neutral steering
constexpr float k_LeastStretch = 1.0001f; // of the travel; below it the spring stays as authored
constexpr float k_LeastUpright = 0.3f;    // cosine of the tilt beyond which the skyhook lets go
constexpr int k_CurveSamples = 8;
} // namespace

// Without an effect the factor is 0, so a factor above 0 also tells the other methods that
// StickyTiresEffect can be read.
float PlayerCar::StickyTiresFactor() const {
    return StickyTiresEffect ? Clamp01(StickyTiresEffect->EffectFactor()) : 0;
}

void PlayerCar::ApplyStickyTiresReach() {
    // Noted before the early return; otherwise OnPhysicsStep would see a difference in each step
    // for as long as there are no parameters.
    const float factor = m_AppliedReachFactor = StickyTiresFactor();
    if (!m_CarParameters)
        return;
    // A scale below 1 counts as 1, so the effect can't shorten the travel. A scale of 1.6 at half
    // the factor gives 1.3.
    const float travel = factor > 0 ? Lerp(1.0f, std::max(StickyTiresEffect->ReachTravelScale(), 1.0f), factor) : 1;
    const float speed =
        factor > 0 ? Lerp(1.0f, std::max(StickyTiresEffect->ReachExtensionSpeedScale(), 1.0f), factor) : 1;
    const bool isStretched = travel > k_LeastStretch;

    for (const auto& component : m_VehicleController->powertrain->wheels) {
        const Ref<WheelController> wheel = component->wheelInterface.As<WheelController>();
        if (!wheel)
            continue;
        // The wheel's own values are kept before the first change to them. Each call scales from
        // these, so the stretch doesn't pile up, and a factor of 0 brings them back.
        if (!m_WheelToReachBase.contains(component.get()))
            m_WheelToReachBase[component.get()] = {wheel->suspensionExtensionSpeedCoeff,
                                                   wheel->ForceApplicationPointDistance(), wheel->spring.forceCurve};
        const WheelReachBase& base = m_WheelToReachBase[component.get()];
        const float length = LoadoutSpringLength(*wheel);
        wheel->SetSpringMaxLength(travel * length);
        wheel->VisualMaxSpringLength = isStretched ? length : -1;
        wheel->suspensionExtensionSpeedCoeff = speed * base.ExtensionSpeedCoeff;
        wheel->SetForceApplicationPointDistance(base.ForceApplicationPointDistance / travel);
        if (isStretched)
            BuildReachSpringCurve(base.SpringCurve, travel, wheel->spring.forceCurve);
        else
            wheel->spring.forceCurve = base.SpringCurve;
    }
}

// Squeezes the base curve into the end of a longer travel and leads up to it with a ramp from 0.
// With a travelScale of 1.25, reach is 0.2: the ramp fills 0 to 0.2, the base curve's middle lands
// at 0.2 + 0.5 / 1.25 = 0.6 and its end at 1.
void PlayerCar::BuildReachSpringCurve(const Curve& baseCurve, float travelScale, Curve& curve) {
    const float reach = (travelScale - 1) / travelScale; // the share of the travel that is new
    const float firstSlope = reach > 0 ? baseCurve.Evaluate(0) / reach : 0;
    curve.keys.assign(1, {0, 0, firstSlope, firstSlope});
    for (int i = 0; i < k_CurveSamples; ++i) {
        const float sample = float(i) / (k_CurveSamples - 1);
        CurveKey key{reach + sample / travelScale, baseCurve.Evaluate(sample)};
        CurveKey& previous = curve.keys.back();
        // Both tangents of a segment equal its slope, which keeps it straight. The first segment
        // takes the slope from above, because without any reach both its keys lie at time 0 and
        // the division would fail.
        const float slope = i == 0 ? firstSlope : (key.value - previous.value) / (key.time - previous.time);
        previous.outTangent = key.inTangent = key.outTangent = slope;
        curve.keys.push_back(key);
    }
}

void PlayerCar::ApplyStickyTiresSteering() {
    if (!m_VehicleController || !m_CarParameters)
        return;
    const float factor = StickyTiresFactor();
    // The lower limit of 0 lets the effect narrow the steering but not reverse it.
    const float scale = factor > 0 ? Lerp(1.0f, std::max(StickyTiresEffect->SteerAngleScale(), 0.0f), factor) : 1;
    m_VehicleController->steering->maximumSteerAngle = scale * m_CarParameters->WheelTurningAngle() * k_SteeringLock;
}

void PlayerCar::ApplyStickyTiresSkyhook(float factor) {
    if (factor <= 0 || IsEnemy || !StickyTiresEffect || !m_CarParameters)
        return;
    const float damping = std::max(StickyTiresEffect->SkyhookDamping(), 0.0f) * factor;
    const float pull = std::max(StickyTiresEffect->ReachPullStiffness(), 0.0f) * factor;
    const Vec3 up = GetObject().Up();
    // The forces below act along the truck's own up axis. Beyond a tilt of about 73 degrees they
    // would push it sideways more than down.
    if (-Dot(up, Normalized(Physics::Gravity())) < k_LeastUpright)
        return;

    for (const auto& component : m_VehicleController->powertrain->wheels) {
        const WheelInterface& wheel = *component->wheelInterface;
        if (!wheel.IsGrounded())
            continue;
        const Vec3 anchor = wheel.GetObject().Position();
        const float rising = Dot(up, CarRigidbody->PointVelocity(anchor));
        // Only the part beyond the loadout's own length counts, so a spring within that length
        // isn't pulled.
        const float overreach = std::max(wheel.SpringLength() - LoadoutSpringLength(wheel), 0.0f);
        // The damping works against the body's motion but stays within the wheel's load: damping
        // 2000, rising at 1 m/s with a load of 1500, gives -1500. The pull comes on top, outside
        // that limit, and acts only downwards.
        const float force = Clamp(-damping * rising, -wheel.Load(), wheel.Load()) - pull * overreach;
        CarRigidbody->AddForceAtPoint(up * force, anchor);
    }
}

} // namespace game
