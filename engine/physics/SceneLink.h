// Keeps the simulation and the scene's objects in step. Components report what was written to them or their objects;
// it reaches the simulation in one go, just before something looks.
#pragma once

#include "engine/physics/ContactNotices.h"
#include "engine/physics/Physics.h"
#include "engine/physics/shapes/HullShape.h"
#include "engine/physics/simulation/Simulation.h"

#include <map>

namespace engine {
class Joint;
class Mesh;
} // namespace engine

namespace engine::physics {

class SceneLink {
public:
    static SceneLink& Get() { return *s_Instance; }
    // The world of a body or fixture.
    static SceneLink& Of(const auto& member) { return member.world ? *member.world : Get(); }
    static bool Exists() { return s_Instance != nullptr; }
    static void Start() { s_Instance = std::make_unique<SceneLink>(); }
    static void Stop() { s_Instance.reset(); }
    SceneLink();

    // Up to date with all that was written.
    Simulation& Synced() {
        if (m_HasNews)
            Sync();
        return simulation;
    }

    void Add(RigidBody& body);
    void Remove(RigidBody& body);
    void Add(Joint& joint) { m_Joints.push_back(&joint); }
    void Remove(Joint& joint) { std::erase(m_Joints, &joint); }
    void ReportMoved(RigidBody& body);
    void ReportChanged(Collider& collider);
    void ReportNewParent() { m_OrderIsStale = true; }

    void ShowTruePoses();
    void Step(float seconds);
    void ShowPosesAt(float fraction);

    const HullOutline& HullOf(Mesh& mesh);

    Simulation simulation;
    PhysicsMode mode = PhysicsMode::FixedStep;
    bool tellsComponents = true; // of triggers and collisions

private:
    void Sync();
    const std::vector<RigidBody*>& BodiesFromTheTop();

    static std::unique_ptr<SceneLink> s_Instance;

    ContactNotices m_Notices;
    std::vector<RigidBody*> m_Bodies;
    std::vector<Joint*> m_Joints;
    std::vector<Ref<RigidBody>> m_MovedBodies;
    std::vector<Ref<Collider>> m_ChangedColliders;
    std::map<std::pair<Ref<Mesh>, uint32_t>, HullOutline> m_Hulls; // by mesh and its version
    bool m_HasNews = false;
    bool m_OrderIsStale = false;
};

} // namespace engine::physics
