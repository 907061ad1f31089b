// A rigid body as the simulation sees it. It moves itself; the solver only corrects it while it touches something.
#pragma once

#include "engine/physics/simulation/Fixture.h"

#include <optional>
#include <vector>

class btRigidBody;

namespace engine {
class RigidBody;
}

namespace engine::physics {

// What the owner decides, and may change between any two steps.
struct BodySettings {
    float mass = 1.0f;
    float linearDamping = 0.0f, angularDamping = 0.0f; // 1/s
    Vec3 linearFreedom{1.0f}, angularFreedom{1.0f};    // 0 along a frozen world axis, else 1
    bool isKinematic = false;
    bool useGravity = true;
    bool detectCollisions = true;
};

// Centre of mass and principal moments of inertia, in the body's space.
struct MassFrame {
    Vec3 center{0.0f};
    Vec3 moments{1.0f};
    Quat rotation{1.0f, 0.0f, 0.0f, 0.0f};
};

class Body {
public:
    Body();
    ~Body();

    // Where the body's object stands.
    const Pose& Origin() const { return m_Origin; }
    const Pose& OriginBeforeStep() const { return m_OriginBeforeStep; }
    const Vec3& Center() const { return m_Center; }
    void Teleport(const Pose& origin);
    void MoveTo(const Vec3& position) { m_TargetPosition = position; }
    void TurnTo(const Quat& rotation) { m_TargetRotation = rotation; }

    const MassFrame& Frame() const { return m_Frame; }
    void SetFrame(const MassFrame& frame);
    // What its solid fixtures amount to at an even density.
    MassFrame FrameOfFixtures() const;
    // The change of angular velocity that an angular impulse brings about.
    Vec3 SpinFrom(const Vec3& angularImpulse) const;

    void Wake() { restTime = 0.0f; }
    bool IsAsleep() const { return restTime > k_SecondsToSleep; }
    bool HasMoved() const { return m_Origin != m_OriginBeforeStep; }
    // In place of a step that is not simulated.
    void SkipStep() {
        loads = {};
        m_OriginBeforeStep = m_Origin;
    }

    // A step: begin, some inner steps, end.
    void BeginStep(float seconds, const Vec3& gravity);
    void Accelerate(float seconds);
    void Advance(float seconds);
    void AdvanceAlone(float seconds, int innerSteps);
    void EndStep(float seconds);
    // In the step under way: whether contacts and joints move it, and whether anything does.
    bool Yields() const { return m_Motion == Motion::Free; }
    bool Moves() const { return m_Motion == Motion::Driven || m_Motion == Motion::Free; }
    // It began the step asleep, and is so no more.
    bool WasWoken() const { return m_Motion == Motion::Asleep && !IsAsleep(); }
    const Vec3& Way() const { return m_Way; }

    // The solver's copy, standing at the centre of mass along the principal axes.
    btRigidBody& Twin() const { return *m_Twin; }
    void WriteTwin();
    void ReadTwin();

    BodySettings settings;
    Vec3 velocity{0.0f}, angularVelocity{0.0f}; // of the centre of mass; rad/s
    Vec3 velocityBeforeStep{0.0f};
    // Collected for the next step.
    struct Loads {
        Vec3 force{0.0f}, torque{0.0f}, impulse{0.0f}, angularImpulse{0.0f};
    } loads;
    float restTime = 0.0f;

    std::uint32_t id = 0; // kept while it is out of the simulation
    std::vector<Fixture*> fixtures;
    Bounds bounds; // around the enabled fixtures; from BeginStep to EndStep, around their reach
    Proxy proxy;
    std::vector<const Proxy*> neighbours; // all whose room meets ours
    bool isInSolver = false;
    RigidBody* rigidBody = nullptr;
    std::shared_ptr<SceneLink> world; // null for the main one

private:
    enum class Motion { Still, Asleep, Driven, Free };
    static constexpr float k_SecondsToSleep = 1.0f;

    void BeginDriven(float seconds);
    void BeginFree(float seconds, const Vec3& gravity);
    void MeasureReach(float seconds);
    void Put(const Pose& origin);
    void Shift(const Vec3& way, const Vec3& turn);
    void PlaceFixtures();

    Pose m_Origin, m_OriginBeforeStep;
    Vec3 m_Center{0.0f}; // leads the origin, so that rounding cannot make a body drift
    MassFrame m_Frame;
    std::optional<Vec3> m_TargetPosition;
    std::optional<Quat> m_TargetRotation;

    Motion m_Motion = Motion::Still;
    Vec3 m_Acceleration{0.0f}, m_AngularAcceleration{0.0f};
    Vec3 m_Way{0.0f}; // expected for this step
    Vec3 m_AngularVelocityBeforeStep{0.0f};
    std::unique_ptr<btRigidBody> m_Twin;
};

} // namespace engine::physics
