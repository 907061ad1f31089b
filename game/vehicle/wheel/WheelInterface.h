// A wheel as drivetrain, steering, effects, sounds and the truck see it. Units are metres, seconds and kilograms.
#pragma once

#include "game/Game.h"

namespace engine {
class Collider;
class RigidBody;
} // namespace engine

namespace game {

class FrictionPreset;

class WheelInterface : public Component {
    DESCRIBED(WheelInterface)

    virtual void Step() = 0;
    // Whether the wheel steps itself; a drivetrain takes that over.
    virtual bool AutoSimulate() const = 0;
    virtual void SetAutoSimulate(bool isOn) = 0;

    // Drive. Torques are N m.
    virtual float MotorTorque() const = 0;
    virtual void SetMotorTorque(float torque) = 0;
    virtual float BrakeTorque() const = 0;
    virtual void SetBrakeTorque(float torque) = 0;
    virtual float CounterTorque() const = 0; // what the ground returns to the drivetrain
    virtual float RollingResistanceTorque() const = 0;
    virtual void SetRollingResistanceTorque(float torque) = 0;
    virtual float AngularVelocity() const = 0; // rad/s
    virtual float RPM() const = 0;

    // Build and pose. Angles are degrees.
    virtual float SteerAngle() const = 0;
    virtual void SetSteerAngle(float degrees) = 0;
    virtual float Camber() const = 0;
    virtual void SetCamber(float degrees) = 0;
    virtual float Mass() const = 0;
    virtual void SetMass(float mass) = 0;
    virtual float Radius() const = 0;
    virtual void SetRadius(float radius) = 0;
    virtual float Width() const = 0;
    virtual void SetWidth(float width) = 0;
    virtual float Inertia() const = 0;
    virtual void SetInertia(float inertia) = 0;
    virtual float Damage() const = 0; // 0..1
    virtual void SetDamage(float damage) = 0;
    virtual Vec3 WheelPosition() const = 0; // of its centre
    virtual Ref<Object> WheelVisual() const = 0;
    virtual void SetWheelVisual(Ref<Object> visual) = 0;
    virtual Ref<Object> NonRotatingVisual() const = 0;
    virtual void SetNonRotatingVisual(Ref<Object> visual) = 0;
    virtual Ref<RigidBody> ParentRigidbody() const = 0;

    // Suspension. Forces are N.
    virtual float Load() const = 0;
    virtual float MaxLoad() const = 0;
    virtual void SetMaxLoad(float force) = 0;
    virtual float SpringMaxLength() const = 0;
    virtual void SetSpringMaxLength(float length) = 0;
    virtual float SpringMaxForce() const = 0;
    virtual void SetSpringMaxForce(float force) = 0;
    virtual float SpringForce() const = 0;
    virtual float SpringLength() const = 0;
    virtual float SpringCompression() const = 0; // 0 extended .. 1 compressed
    virtual float DamperBumpRate() const = 0;
    virtual void SetDamperBumpRate(float rate) = 0;
    virtual float DamperReboundRate() const = 0;
    virtual void SetDamperReboundRate(float rate) = 0;
    virtual float DamperForce() const = 0;

    // Tyre. Slips and speeds are signed.
    virtual Ref<FrictionPreset> GetFrictionPreset() const = 0;
    virtual void SetFrictionPreset(Ref<FrictionPreset> preset) = 0;
    virtual float LongitudinalFrictionGrip() const = 0;
    virtual void SetLongitudinalFrictionGrip(float grip) = 0;
    virtual float LongitudinalFrictionStiffness() const = 0;
    virtual void SetLongitudinalFrictionStiffness(float value) = 0;
    virtual float LateralFrictionGrip() const = 0;
    virtual void SetLateralFrictionGrip(float grip) = 0;
    virtual float LateralFrictionStiffness() const = 0;
    virtual void SetLateralFrictionStiffness(float value) = 0;
    virtual float FrictionCircleShape() const = 0;
    virtual void SetFrictionCircleShape(float shape) = 0;
    virtual float FrictionCircleStrength() const = 0;
    virtual void SetFrictionCircleStrength(float strength) = 0;
    virtual float ForceApplicationPointDistance() const = 0;
    virtual void SetForceApplicationPointDistance(float share) = 0;
    virtual float LongitudinalSlip() const = 0;
    virtual float LongitudinalSpeed() const = 0;
    virtual float LateralSlip() const = 0;
    virtual float LateralSpeed() const = 0;

    // Ground. In the air point and normal are zero, and the collider is the last one touched.
    virtual bool IsGrounded() const = 0;
    virtual Vec3 HitPoint() const = 0;
    virtual Vec3 HitNormal() const = 0;
    virtual Ref<Collider> HitCollider() const = 0;
    virtual int ForcedTerrainIndex() const = 0; // the surface map to use; -1 leaves it to the ground
    virtual void SetForcedTerrainIndex(int index) = 0;
    virtual float VirtualBump() const = 0; // m by which the contact is lifted
    virtual void SetVirtualBump(float height) = 0;
    virtual void SetVirtualBumpSurface(float /*amplitude*/, float /*frequency*/, float /*duration*/) {}

    float NormalizedLongitudinalSlip() const { return SlipModifier * Clamp01(std::abs(LongitudinalSlip())); }
    float NormalizedLateralSlip() const { return SlipModifier * Clamp01(std::abs(LateralSlip())); }
    bool IsSkiddingLongitudinally() const { return NormalizedLongitudinalSlip() > 0.05f; }
    bool IsSkiddingLaterally() const { return NormalizedLateralSlip() > 0.35f; }

    float SlipModifier = 1;        // scales what is seen and heard of slip, not the grip
    Ref<Object> LiquidSurface;     // optional: kept at the level of the liquid that the wheel is in
    Ref<Object> SpinningDirection; // optional: turned round while the wheel spins backwards
};

} // namespace game
