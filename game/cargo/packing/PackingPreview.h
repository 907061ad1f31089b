// The shake test: copies of the stage's truck and load feel what a road does to them, in a physics world of their own,
// while the originals are hidden. They aren't tied down: what stays put here will hold. Nothing comes of it but what
// the player sees.
#pragma once

#include "game/cargo/CargoController.h"
#include "game/foundation/kinds/PositionWithRotation.h"

namespace engine {
class PhysicsScene;
class RigidBody;
} // namespace engine

namespace game {

class PackingPreview {
public:
    static constexpr float MaxPhysicsSimulationStep = 1 / 30.0f; // seconds

    bool IsRunning() const { return bool(m_PhysicsScene); }
    bool IsOver() const; // though the load lies there until it is stopped
    void Start(CargoController::Items items);
    void Step(); // by this frame's real time
    void Stop();

private:
    void DuplicateStaticColliders(const Object& stage) const;
    void DuplicateObject(Object& original);
    Ref<Object> CopyInert(const Object& original) const;
    void Shake();

    Ref<PhysicsScene> m_PhysicsScene;
    std::vector<Ref<RigidBody>> m_Bodies; // the truck's first
    std::vector<Vec3> m_Ups;              // what was up for each body at rest
    PositionWithRotation m_TruckPose;     // at rest
    float m_Time = 0;
    std::vector<Ref<Object>> m_Hidden;
};

} // namespace game
