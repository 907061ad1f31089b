// One wheel. Its object is the top of the suspension, which works along that object's up axis; it must not be scaled.
// A step probes the ground, moves the spring, places the tyre, and turns load, torque and slip into forces.
#pragma once

#include "game/vehicle/wheel/Damper.h"
#include "game/vehicle/wheel/Spring.h"
#include "game/vehicle/wheel/TyreModel.h"
#include "game/vehicle/wheel/VirtualBumpGenerator.h"
#include "game/vehicle/wheel/Wheel.h"
#include "game/vehicle/wheel/WheelColliders.h"
#include "game/vehicle/wheel/WheelHit.h"
#include "game/vehicle/wheel/WheelInterface.h"

namespace game {

class GroundDetectionBase;
class WheelControllerManager;

class WheelController final : public WheelInterface {
    DESCRIBED(WheelController)

    // A spring ran out of travel and the body was stopped: the body, the impulse in N s, and where it acted.
    static PerRun<Event<RigidBody&, Vec3, Vec3>> BottomOutImpulseApplied;
    static inline PerRun<int> s_BottomOutCount = 0; // of all wheels in this run, for drive files

    void Step() override;
    // Probes the ground at once, for when the vehicle was moved or the ground has changed.
    void UpdateHitPointNow();

    int ExecutionOrder() const override { return 100; }
    void OnCreate() override;
    void OnEnable() override;
    void OnFirstFrame() override;
    void OnPhysicsStep() override;
    void OnDisable() override;
    void Validate(Validation& validation) override;

    bool AutoSimulate() const override { return _autoSimulate; }
    void SetAutoSimulate(bool isOn) override { _autoSimulate = isOn; }

    float MotorTorque() const override { return motorTorque; }
    void SetMotorTorque(float torque) override { motorTorque = torque; }
    float BrakeTorque() const override { return brakeTorque; }
    void SetBrakeTorque(float torque) override { brakeTorque = torque; }
    float CounterTorque() const override { return counterTorque; }
    float RollingResistanceTorque() const override { return rollingResistanceTorque; }
    void SetRollingResistanceTorque(float torque) override { rollingResistanceTorque = NotNegative(torque); }
    float AngularVelocity() const override { return wheel.angularVelocity; }
    float RPM() const override { return wheel.angularVelocity * 9.55f; }

    float SteerAngle() const override { return steerAngle; }
    void SetSteerAngle(float degrees) override { steerAngle = degrees; }
    float Camber() const override { return camber; }
    void SetCamber(float degrees) override { camber = Clamp(degrees, -16, 16); }
    float Mass() const override { return wheel.mass; }
    void SetMass(float mass) override;
    float Radius() const override { return wheel.radius; }
    void SetRadius(float radius) override;
    float Width() const override { return wheel.width; }
    void SetWidth(float width) override;
    float Inertia() const override { return wheel.inertia; }
    void SetInertia(float inertia) override { wheel.inertia = NotNegative(inertia); }
    float Damage() const override { return _damage; }
    void SetDamage(float damage) override { _damage = Clamp01(damage); }
    Vec3 WheelPosition() const override { return wheel.worldPosition; }
    Ref<Object> WheelVisual() const override { return wheel.visual; }
    void SetWheelVisual(Ref<Object> visual) override { wheel.visual = visual; }
    Ref<Object> NonRotatingVisual() const override { return wheel.nonRotatingVisual; }
    void SetNonRotatingVisual(Ref<Object> visual) override { wheel.nonRotatingVisual = visual; }
    Ref<RigidBody> ParentRigidbody() const override { return targetRigidbody; }

    float Load() const override { return load; }
    float MaxLoad() const override { return loadRating; }
    void SetMaxLoad(float force) override { loadRating = NotNegative(force); }
    float SpringMaxLength() const override { return spring.maxLength; }
    void SetSpringMaxLength(float length) override { spring.maxLength = NotNegative(length); }
    float SpringMaxForce() const override { return spring.maxForce; }
    void SetSpringMaxForce(float force) override { spring.maxForce = NotNegative(force); }
    float SpringForce() const override { return spring.force; }
    float SpringLength() const override { return spring.length; }
    float SpringCompression() const override { return spring.Compression(); }
    float DamperBumpRate() const override { return damper.bumpRate; }
    void SetDamperBumpRate(float rate) override { damper.bumpRate = NotNegative(rate); }
    float DamperReboundRate() const override { return damper.reboundRate; }
    void SetDamperReboundRate(float rate) override { damper.reboundRate = NotNegative(rate); }
    float DamperForce() const override { return damper.force; }

    Ref<FrictionPreset> GetFrictionPreset() const override { return activeFrictionPreset; }
    void SetFrictionPreset(Ref<FrictionPreset> preset) override { activeFrictionPreset = preset; }
    float LongitudinalFrictionGrip() const override { return forwardFriction.grip; }
    void SetLongitudinalFrictionGrip(float grip) override { forwardFriction.grip = NotNegative(grip); }
    float LongitudinalFrictionStiffness() const override { return forwardFriction.stiffness; }
    void SetLongitudinalFrictionStiffness(float value) override { forwardFriction.stiffness = NotNegative(value); }
    float LateralFrictionGrip() const override { return sideFriction.grip; }
    void SetLateralFrictionGrip(float grip) override { sideFriction.grip = NotNegative(grip); }
    float LateralFrictionStiffness() const override { return sideFriction.stiffness; }
    void SetLateralFrictionStiffness(float value) override { sideFriction.stiffness = NotNegative(value); }
    float FrictionCircleShape() const override { return frictionCircleShape; }
    void SetFrictionCircleShape(float shape) override { frictionCircleShape = NotNegative(shape); }
    float FrictionCircleStrength() const override { return frictionCircleStrength; }
    void SetFrictionCircleStrength(float strength) override { frictionCircleStrength = NotNegative(strength); }
    float ForceApplicationPointDistance() const override { return forceApplicationPointDistance; }
    void SetForceApplicationPointDistance(float share) override { forceApplicationPointDistance = share; }
    float LongitudinalSlip() const override { return forwardFriction.slip; }
    float LongitudinalSpeed() const override { return forwardFriction.speed; }
    float LateralSlip() const override { return sideFriction.slip; }
    float LateralSpeed() const override { return sideFriction.speed; }

    bool IsGrounded() const override { return _isGrounded; }
    Vec3 HitPoint() const override { return _isGrounded ? wheelHit.point : Vec3(0); }
    Vec3 HitNormal() const override { return _isGrounded ? wheelHit.normal : Vec3(0); }
    Ref<Collider> HitCollider() const override { return wheelHit.collider; }
    int ForcedTerrainIndex() const override { return _forcedTerrainIndex; }
    void SetForcedTerrainIndex(int index) override { _forcedTerrainIndex = index; }
    float VirtualBump() const override { return _bumps.height; }
    void SetVirtualBump(float height) override { _bumps.height = height; }
    void SetVirtualBumpSurface(float amplitude, float frequency, float duration) override;

    Wheel wheel;
    Spring spring;
    Damper damper;
    Friction forwardFriction, sideFriction;
    Ref<FrictionPreset> activeFrictionPreset;            // "DefaultFrictionPreset" unless given
    Ref<RigidBody> targetRigidbody;                      // the nearest one above unless given
    LayerMask layerMask = LayerMask::Of(Layer::Default); // what counts as ground
    Layer meshColliderLayer = Layer::IgnoreCasts;        // of the tyre's own colliders
    float loadRating = 5400;                             // N at which the tyre has its full grip
    float rollingResistanceTorque = 30;                  // N m
    float frictionCircleStrength = 1, frictionCircleShape = 0.9f;
    // Friction acts this share of the spring's travel above the ground; a high point keeps the vehicle from tipping.
    float forceApplicationPointDistance = 0.8f;
    float antiSquat = 0;                     // -1 full squat under drive, 1 the reverse
    float suspensionExtensionSpeedCoeff = 6; // spring lengths a second by which the wheel can drop
    float otherBodyForceScale = 1;           // of the reaction on a body under the wheel
    float otherBodyMaxAcceleration = 30;     // m/s² of that body; 0 for no limit
    bool ApplyFrictionInFlight = false;
    float camber = 0;                 // degrees
    float visualPositionOffset = 0;   // m along the suspension
    float VisualMaxSpringLength = -1; // m; the tyre is never shown lower, unless this is negative
    float damageMaxWobbleAngle = 30;  // degrees

    float motorTorque = 0, brakeTorque = 0, counterTorque = 0; // N m
    float steerAngle = 0;                                      // degrees
    float load = 0;                                            // N
    float loadContribution = 0.25f;                            // this wheel's share of the load on all wheels
    WheelHit wheelHit;

private:
    // The body's motion at the contact, relative to the ground.
    struct Contact {
        Vec3 forward{}, sideways{}; // in the ground's plane
        Vec3 surfaceVelocity{};
        RigidBody* groundBody = nullptr; // holds for one step
    };

    static float NotNegative(float value) { return std::max(value, 0.0f); }

    void JoinManager();
    void UpdatePhysicalProperties();

    void ProbeGround();
    void UpdateSuspension(RigidBody& body);
    void MoveSpring();
    bool CancelBottomOut(RigidBody& body) const;
    void PlaceWheel();
    void MeasureContact(const RigidBody& body);
    void UpdateFriction(RigidBody& body);
    void ApplyChassisTorque(RigidBody& body) const;
    void PushGroundBody() const;

    int _forcedTerrainIndex = 0;

    bool _initialized = false;
    bool _autoSimulate = true;
    bool _isGrounded = false;
    float _damage = 0;
    float _dt = 0.02f;
    float _bottomOutDepth = 0; // m by which the wheel would have to rise above its anchor
    WheelAnchor _anchor;
    Vec3 _hitLocalPoint{};
    Contact _contact;
    Vec3 _suspensionForce{}, _frictionForce{};
    StandstillHold _hold;
    VirtualBumpGenerator _bumps;
    WheelColliders _colliders;
    Ref<GroundDetectionBase> _groundDetection;
    Ref<WheelControllerManager> _wheelControllerManager;
};

} // namespace game
