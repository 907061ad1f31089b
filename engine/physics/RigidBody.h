// Lets physics move its object, with the colliders on and below it. It always gives the physics pose; the object shows
// the interpolated one in frame callbacks. Writing the object's pose teleports the body.
#pragma once

#include "engine/scene/Component.h"

namespace engine {

namespace physics {
class Body;
class SceneLink;
} // namespace physics

enum class ForceKind {
    Force,          // N, or N m, for one step
    Acceleration,   // the same, whatever the mass
    Impulse,        // N s, or N m s
    VelocityChange, // the same, whatever the mass
};

// World axes along and about which a body cannot move.
enum class Freeze {
    None = 0,
    PositionX = 2,
    PositionY = 4,
    PositionZ = 8,
    RotationX = 16,
    RotationY = 32,
    RotationZ = 64,
    Position = 14,
    Rotation = 112,
    All = 126,
};
DESCRIBE_ENUM(Freeze, None, PositionX, PositionY, PositionZ, RotationX, RotationY, RotationZ, Position, Rotation, All)

constexpr Freeze operator|(Freeze a, Freeze b) {
    return Freeze(int(a) | int(b));
}

class RigidBody final : public Component {
    DESCRIBED(RigidBody)
public:
    RigidBody();
    ~RigidBody() override;

    Vec3 Position() const;
    Quat Rotation() const;
    // Brings the body there with the next step, and carries along what touches it. A dynamic one keeps its velocity.
    void MoveTo(const Vec3& position);
    void TurnTo(const Quat& rotation);

    // Of the centre of mass, in m/s and rad/s. Forces and impulses show only after the next step.
    Vec3 Velocity() const;
    void SetVelocity(const Vec3& velocity);
    Vec3 AngularVelocity() const;
    void SetAngularVelocity(const Vec3& velocity);
    Vec3 PointVelocity(const Vec3& point) const;

    // In world space. They collect until the next step; kinematic and inactive bodies take none.
    void AddForce(const Vec3& force, ForceKind kind = ForceKind::Force);
    void AddForceAtPoint(const Vec3& force, const Vec3& point, ForceKind kind = ForceKind::Force);
    void AddTorque(const Vec3& torque, ForceKind kind = ForceKind::Force);

    float Mass() const { return m_Mass; }
    void SetMass(float mass);
    // These follow from the mass and the solid colliders until they are written.
    Vec3 CenterOfMass() const; // metres from the object, along its axes
    void SetCenterOfMass(const Vec3& center);
    Vec3 WorldCenterOfMass() const;
    Vec3 InertiaTensor() const;   // the principal moments, kg m²
    Quat InertiaRotation() const; // of the principal axes against the object's
    void SetInertiaTensor(const Vec3& moments, const Quat& rotation = Quat(1, 0, 0, 0));

    // Each step multiplies the velocity by 1 - damping × step length.
    float LinearDamping() const { return m_LinearDamping; }
    void SetLinearDamping(float damping) { Set(m_LinearDamping, damping); }
    float AngularDamping() const { return m_AngularDamping; }
    void SetAngularDamping(float damping) { Set(m_AngularDamping, damping); }
    bool IsKinematic() const { return m_IsKinematic; }
    void SetKinematic(bool isKinematic) { Set(m_IsKinematic, isKinematic); }
    Freeze Constraints() const { return m_Constraints; }
    void SetConstraints(Freeze constraints); // a fully frozen body loses its velocity
    void SetUsesGravity(bool isOn) { Set(m_UseGravity, isOn); }
    // Off, its colliders meet nothing and no query finds them.
    bool DetectsCollisions() const { return m_DetectCollisions; }
    void SetDetectsCollisions(bool isOn) { Set(m_DetectCollisions, isOn); }
    bool Interpolates() const { return m_Interpolate; }
    void SetInterpolates(bool isOn) { m_Interpolate = isOn; }
    bool IsAsleep() const;

    void OnEnable() override;
    void OnDisable() override;

    void Validate(Validation& validation) override;

    // For the physics layer: the simulation's body, up to date with all that was written.
    physics::Body& Simulated() const;

private:
    friend class Collider;
    friend class Joint;
    friend class physics::SceneLink;

    template <class T>
    void Set(T& setting, T value) {
        if (std::exchange(setting, value) != value)
            ApplySettings();
    }
    void OnObjectChanged(ObjectChange change, Object& origin) override;
    void ApplySettings() const;
    void UpdateMassFrame() const;
    void TakePoseOfObject() const;
    void ShowTruePose();
    void ShowPoseAt(float fraction);
    bool TakesForces() const { return m_IsInWorld && !m_IsKinematic; }

    float m_Mass = 1;
    float m_LinearDamping = 0, m_AngularDamping = 0.05f;
    bool m_IsKinematic = false, m_UseGravity = true, m_DetectCollisions = true, m_Interpolate = false;
    Freeze m_Constraints = Freeze::None;
    std::optional<Vec3> m_CenterOfMass, m_InertiaTensor;
    Quat m_InertiaRotation{1, 0, 0, 0};

    std::unique_ptr<physics::Body> m_Body;
    int m_BodiesAbove = 0;
    bool m_IsInWorld = false;
    mutable bool m_WasMoved = false;     // its object's pose was written, and the body doesn't know yet
    mutable bool m_ShowsTruePose = true; // its object is where the body is
    mutable bool m_MassIsStale = true;
};

} // namespace engine
