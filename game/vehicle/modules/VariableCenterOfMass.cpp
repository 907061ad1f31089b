/*
 * Recomputes the body's mass properties in every physics step, so loads may move, change or be
 * switched on and off while driving. Initialize first takes from the body what is left at its
 * default, then gathers the loads. The update methods add the loads' share to the base values,
 * keep the sum in the combined fields and write it to the body.
 */
#include "game/vehicle/modules/VariableCenterOfMass.h"

#include "engine/physics/RigidBody.h"
#include "engine/scene/Validation.h"
#include "game/vehicle/modules/MassAffector.h"

namespace game {

DESCRIBE(VariableCenterOfMass) {
    BASE(Component);
    FIELD(useMassAffectors);
    FIELD(useDefaultMass);
    FIELD(useDefaultCenterOfMass);
    FIELD(useDefaultInertia);
    FIELD(baseMass);
    FIELD(centerOfMass);
    FIELD(inertiaTensor);
    STATE(combinedMass);
    STATE(combinedCenterOfMass);
    STATE(combinedInertiaTensor);
}

namespace {

// (y² + z², x² + z², x² + y²)
Vec3 SquaredDistancesFromAxes(const Vec3& point) {
    // For (1, 2, 3) the squared length is 14, which gives (13, 10, 5).
    return LengthSquared(point) - point * point;
}

} // namespace

void VariableCenterOfMass::Initialize() {
    _rigidbody = Get<RigidBody>();
    if (useDefaultMass)
        baseMass = _rigidbody->Mass();
    if (useDefaultInertia)
        inertiaTensor = _rigidbody->InertiaTensor();
    // UpdateCoM doesn't run in this case, and GetWorldCenterOfMass reads the combined value.
    if (useDefaultCenterOfMass)
        combinedCenterOfMass = centerOfMass = _rigidbody->CenterOfMass();
    // The loads are gathered just here, so one that is added later isn't counted until the list is
    // filled again.
    affectors = GetMassAffectors();
    UpdateAllProperties();
}

void VariableCenterOfMass::UpdateAllProperties() {
    if (!_rigidbody)
        return;
    // Loads that have been destroyed leave the list.
    std::erase(affectors, nullptr);
    if (!useDefaultMass)
        UpdateMass();
    if (!useDefaultCenterOfMass)
        UpdateCoM();
    if (!useDefaultInertia)
        UpdateInertia();
}

void VariableCenterOfMass::UpdateMass() {
    combinedMass = useMassAffectors ? CalculateMass() : baseMass;
    _rigidbody->SetMass(combinedMass);
}

void VariableCenterOfMass::UpdateCoM() {
    combinedCenterOfMass = centerOfMass + CalculateRelativeCenterOfMassOffset();
    _rigidbody->SetCenterOfMass(combinedCenterOfMass);
}

void VariableCenterOfMass::UpdateInertia() {
    combinedInertiaTensor = inertiaTensor + (useMassAffectors ? CalculateInertiaTensorOffset() : Vec3(0));
    // If any component is zero or less, the body keeps the inertia it had.
    if (glm::all(glm::greaterThan(combinedInertiaTensor, Vec3(0))))
        _rigidbody->SetInertiaTensor(combinedInertiaTensor);
}

std::vector<Ref<IMassAffector>> VariableCenterOfMass::GetMassAffectors() const {
    // Inactive loads are included, so that they count once they are activated.
    return GetObject().FindAllInChildren<IMassAffector>(Search::IncludeInactive);
}

float VariableCenterOfMass::CalculateMass() const {
    float mass = baseMass;
    for (const Ref<IMassAffector>& load : affectors)
        if (load && load->GetTransform().IsActive())
            mass += load->GetMass();
    return mass;
}

// Inactive loads count here, though they add no mass.
Vec3 VariableCenterOfMass::CalculateRelativeCenterOfMassOffset() const {
    if (!useMassAffectors)
        return Vec3(0);
    Vec3 moment;
    for (const Ref<IMassAffector>& load : affectors)
        if (load)
            moment += GetObject().PointToLocal(load->GetWorldCenterOfMass()) * load->GetMass();
    // A load of 100 kg at z = -3 on a base of 1400 kg moves the centre by -300 / 1500 = -0.2 m.
    // The total mass must not be zero.
    return moment / CalculateMass();
}

// Each load adds (mass × distance)², far more than a point mass would.
Vec3 VariableCenterOfMass::CalculateInertiaTensorOffset() const {
    Vec3 offset;
    for (const Ref<IMassAffector>& load : affectors)
        if (load && load->GetTransform().IsActive())
            offset +=
                SquaredDistancesFromAxes(GetObject().PointToLocal(load->GetTransform().Position()) * load->GetMass());
    return offset;
}

// A box of 2 × 1 × 4 m with a mass of 12 kg gives (17, 20, 5).
Vec3 VariableCenterOfMass::CalculateInertia(const Vec3& dimensions, float mass) {
    return SquaredDistancesFromAxes(dimensions) * (mass / 12);
}

void VariableCenterOfMass::Validate(Validation& validation) {
    if (!Get<RigidBody>())
        validation.Error("there is no RigidBody on its object");
}

} // namespace game
