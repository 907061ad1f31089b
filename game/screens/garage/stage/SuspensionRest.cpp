/*
 * Estimates the height, frequency and damping of a truck at rest from its wheels and parameters.
 * ComputeSuspension sorts the wheels into two axles about the centre of mass, shares the weight
 * between them, and asks GetSpringState how far each spring gives under its load. The lengths
 * yield the height, and the summed stiffness and damping yield the swing. The body is only read,
 * so the caller has to apply the result.
 */
#include "game/screens/garage/stage/SuspensionRest.h"

#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/loadout/BasicWheelSettings.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/powertrain/Powertrain.h"
#include "game/vehicle/wheel/WheelController.h"

namespace game {

namespace {

constexpr float k_UsualFastDamping = 0.6f;

struct SpringState {
    float length, stiffness, damping;
};

// The compression at which the curve gives that share of the spring's force, and its slope there.
std::pair<float, float> SolveCurve(const Curve& curve, float share) {
    // Each pass halves the interval, so 24 leave about 0.00000006 of the range 0 to 1. The search
    // relies on a curve that does not fall.
    constexpr int k_Bisections = 24;
    constexpr float k_Step = 0.01f;
    float low = 0, high = 1;
    for (int i = 0; i < k_Bisections; ++i) {
        const float middle = (low + high) / 2;
        (curve.Evaluate(middle) < share ? low : high) = middle;
    }
    const float compression = (low + high) / 2;
    // At either end one side is clamped, and dividing by the real distance keeps the slope right:
    // at compression 0 the span is 0.01, not 0.02.
    const float above = Clamp01(compression + k_Step), below = Clamp01(compression - k_Step);
    return {compression, (curve.Evaluate(above) - curve.Evaluate(below)) / (above - below)};
}

SpringState GetSpringState(const WheelComponent& part, Ref<PlayerCar> playerCar, const CarParametersSetup& parameters,
                           float load) {
    const WheelInterface& wheel = *part.wheelInterface;
    const Ref<BasicWheelSettings> basic = wheel.Get<BasicWheelSettings>();
    const Ref<WheelController> controller = part.wheelInterface.As<WheelController>();

    const float maxLength = basic ? basic->SpringLength * parameters.SuspensionHeight() : wheel.SpringMaxLength();
    // A higher suspension level lowers the damping; the floor of 0.01 keeps a level of zero from
    // dividing by zero.
    const float rates =
        basic ? (basic->DamperBumpRate + basic->DamperReboundRate) / std::max(parameters.SuspensionLevel(), 0.01f)
              : wheel.DamperBumpRate() + wheel.DamperReboundRate();
    const float fast =
        controller ? (controller->damper.fastBump + controller->damper.fastRebound) / 2 : k_UsualFastDamping;
    const float baseForce = playerCar ? playerCar->GetBaseSpringMaxForce(part) : wheel.SpringMaxForce();
    // A weight modifier of 1 leaves the force as it is, and 0 halves it.
    const float force = baseForce * (parameters.WeightModifier() + 1) / 2;
    // A load beyond the spring's force counts as 1, which without a curve means full compression.
    const float share = force > 0 ? Clamp01(load / force) : 0;
    const auto [compression, slope] = controller && !controller->spring.forceCurve.keys.empty()
                                          ? SolveCurve(controller->spring.forceCurve, share)
                                          : std::pair(share, 1.0f);
    // Without a curve, a length of 0.4, a force of 20000 and a load of 5000 give a share of 0.25,
    // so the spring stands at 0.3 with a stiffness of 20000 / 0.4 = 50000. The damping is the mean
    // of bump and rebound, scaled by the fast factor.
    return {maxLength * (1 - compression), maxLength > 0 ? std::max(force * slope / maxLength, 0.0f) : 0,
            rates / 2 * fast};
}

struct Axle {
    std::vector<const WheelComponent*> wheels;
    float leverSum = 0; // m ahead of the centre of mass

    // Needs at least one wheel, or it divides by zero; the caller checks both axles first.
    float Lever() const { return leverSum / float(wheels.size()); }
};

} // namespace

SuspensionRest SuspensionRest::ComputeSuspension(const RigidBody& body, const CarParametersSetup& parameters,
                                                 float floorHeight) {
    const Object& truck = body.GetObject();
    SuspensionRest rest{.height = truck.Position().y};
    Axle front, rear;
    if (const Ref<VehicleController> vehicle = body.Get<VehicleController>(); vehicle && vehicle->powertrain) {
        for (const auto& part : vehicle->powertrain->wheels) {
            if (!part->wheelInterface)
                continue;
            const float lever =
                truck.PointToLocal(part->wheelInterface->GetObject().Position()).z - body.CenterOfMass().z;
            Axle& axle = lever >= 0 ? front : rear;
            axle.wheels.push_back(part.get());
            axle.leverSum += lever;
        }
    }
    const size_t count = front.wheels.size() + rear.wheels.size();
    if (count == 0)
        return rest;

    const float mass = parameters.Mass();
    // The moments about the centre of mass must cancel, so the nearer axle carries more: levers of
    // 1.5 and -2 put 2 / 3.5, about 0.57, on the front. Front levers are at least 0 and rear ones
    // below 0, so the divisor is positive.
    const float frontShare =
        front.wheels.empty() || rear.wheels.empty() ? 0.5f : -rear.Lever() / (front.Lever() - rear.Lever());
    float stiffness = 0, damping = 0, lift = 0;
    for (const auto& [axle, share] : {std::pair(&front, frontShare), std::pair(&rear, 1 - frontShare)}) {
        for (const WheelComponent* part : axle->wheels) {
            const float load = mass * Length(Physics::Gravity()) * share / float(axle->wheels.size());
            const SpringState spring = GetSpringState(*part, body.Get<PlayerCar>(), parameters, load);
            const WheelInterface& wheel = *part->wheelInterface;
            stiffness += spring.stiffness;
            damping += spring.damping;
            // How far the body must rise for this wheel to touch the floor. A wheel object at 1.0
            // with a spring of 0.3 and a radius of 0.5 reaches down to 0.2, so over a floor at 0
            // the lift is -0.2. The mean over the wheels is what moves the body.
            lift += floorHeight - (wheel.GetObject().Position().y - spring.length - wheel.Radius());
        }
    }
    rest.height += lift / float(count);
    // The springs act side by side, so their stiffness adds up. A mass of 2000 on 200000 gives 10
    // radians a second, or 1.59 Hz, and a damping of 12000 gives 12000 / 40000 = 0.3. With no
    // stiffness the default values stay.
    if (stiffness > 0) {
        rest.frequency = std::sqrt(stiffness / mass) / (2 * k_Pi);
        rest.dampingRatio = damping / (2 * std::sqrt(mass * stiffness));
    }
    return rest;
}

} // namespace game
