// Keeps the mass, centre of mass and inertia of its object's body at authored values, perhaps with the loads below it
// counted in. What is left at its default is never written.
#pragma once

#include "game/Game.h"

namespace engine {
class RigidBody;
}

namespace game {

class IMassAffector;

class VariableCenterOfMass final : public Component {
    DESCRIBED(VariableCenterOfMass)

    void Initialize();
    void UpdateAllProperties();
    void UpdateMass();
    void UpdateCoM();
    void UpdateInertia();

    std::vector<Ref<IMassAffector>> GetMassAffectors() const;
    float CalculateMass() const;
    Vec3 CalculateRelativeCenterOfMassOffset() const;
    Vec3 CalculateInertiaTensorOffset() const;
    Vec3 GetWorldCenterOfMass() const { return GetObject().PointToWorld(combinedCenterOfMass); }
    // Of a solid box.
    static Vec3 CalculateInertia(const Vec3& dimensions, float mass);

    int ExecutionOrder() const override { return -1000; }
    void OnCreate() override { Initialize(); }
    void OnPhysicsStep() override { UpdateAllProperties(); }
    void Validate(Validation& validation) override;

    bool useMassAffectors = false;
    bool useDefaultMass = true, useDefaultCenterOfMass = true, useDefaultInertia = true;
    float baseMass = 1400;    // kg
    Vec3 centerOfMass;        // on the body
    Vec3 inertiaTensor{1000}; // kg m²

    float combinedMass = 1400;
    Vec3 combinedCenterOfMass, combinedInertiaTensor;
    std::vector<Ref<IMassAffector>> affectors;

private:
    Ref<RigidBody> _rigidbody;
};

} // namespace game
