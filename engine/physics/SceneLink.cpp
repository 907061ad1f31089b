/*
 * Runs a simulation step and moves poses between bodies and objects around it. Reports only fill
 * queues and set m_HasNews; Synced empties them through Sync before anything reads the simulation.
 * Step then refreshes mass frames and joints, simulates, writes the poses back from the topmost
 * body down, and last tells components what happened. Between steps, ShowPosesAt and ShowTruePoses
 * switch what the objects show.
 */
#include "engine/physics/SceneLink.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Joint.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Mesh.h"

namespace engine::physics {

std::unique_ptr<SceneLink> SceneLink::s_Instance;

SceneLink::SceneLink() {
    m_MovedBodies.reserve(64);
    m_ChangedColliders.reserve(256);
}

void SceneLink::Step(float seconds) {
    Synced();
    if (mode == PhysicsMode::Scripted) {
        // Nothing is simulated in this mode, but each body is still told that a step went by.
        for (Body* body : simulation.Bodies())
            body->SkipStep();
        return;
    }

    // Frames gone stale since the last step must be set before the simulation uses them.
    for (RigidBody* body : m_Bodies)
        body->UpdateMassFrame();
    for (Joint* joint : m_Joints)
        joint->BeforeStep();
    simulation.Step(seconds);

    for (RigidBody* body : BodiesFromTheTop()) {
        if (body->m_BodiesAbove > 0 && body->m_IsKinematic && !body->m_Body->Moves())
            body->TakePoseOfObject(); // the body above has carried it
        else if (body->m_BodiesAbove > 0 || body->m_Body->HasMoved())
            body->ShowTruePose();
    }
    if (!tellsComponents)
        return;
    m_Notices.Collect(simulation);
    for (size_t i = m_Joints.size(); i-- > 0;) // one that has broken leaves the list
        m_Joints[i]->AfterStep();
    // Comes last, so components hear of contacts when poses and joints are done.
    m_Notices.Deliver();
}

void SceneLink::ShowTruePoses() {
    Synced();
    for (RigidBody* body : BodiesFromTheTop())
        if (!body->m_ShowsTruePose)
            body->ShowTruePose();
}

void SceneLink::ShowPosesAt(float fraction) {
    Synced();
    for (RigidBody* body : BodiesFromTheTop())
        body->ShowPoseAt(fraction);
}

// An object's pose is kept relative to its parent's, so a body below another is placed after it.
const std::vector<RigidBody*>& SceneLink::BodiesFromTheTop() {
    // Counts the bodies above each one and sorts by that count; the id settles ties, which keeps
    // the order the same from run to run of the sort.
    if (std::exchange(m_OrderIsStale, false)) {
        for (RigidBody* body : m_Bodies) {
            body->m_BodiesAbove = 0;
            for (Ref<Object> above = body->GetObject().Parent(); above; above = above->Parent())
                body->m_BodiesAbove += bool(above->Get<RigidBody>());
        }
        std::ranges::sort(m_Bodies, {},
                          [](const RigidBody* body) { return std::pair(body->m_BodiesAbove, body->m_Body->id); });
    }
    return m_Bodies;
}

void SceneLink::Add(RigidBody& body) {
    simulation.Add(*body.m_Body);
    m_Bodies.push_back(&body);
    m_OrderIsStale = true;
}

// Joints that hold the body are released while the simulation still has it.
void SceneLink::Remove(RigidBody& body) {
    for (Joint* joint : m_Joints)
        if (joint->m_Link &&
            (&joint->m_Link->First() == body.m_Body.get() || joint->m_Link->Second() == body.m_Body.get()))
            joint->Release();
    simulation.Remove(*body.m_Body);
    std::erase(m_Bodies, &body);
    m_OrderIsStale = true;
}

void SceneLink::ReportMoved(RigidBody& body) {
    m_MovedBodies.push_back(&body);
    m_HasNews = true;
}

void SceneLink::ReportChanged(Collider& collider) {
    m_ChangedColliders.push_back(&collider);
    m_HasNews = true;
}

void SceneLink::Sync() {
    m_HasNews = false;
    // The queue holds Refs, so a body freed since its report is skipped, as is one whose pose was
    // already taken.
    for (const Ref<RigidBody>& moved : m_MovedBodies)
        if (RigidBody* body = moved.Get(); body && body->m_WasMoved)
            body->TakePoseOfObject();
    m_MovedBodies.clear();
    for (const Ref<Collider>& changed : m_ChangedColliders)
        if (Collider* collider = changed.Get()) {
            collider->m_IsQueued = false;
            collider->Refresh();
        }
    m_ChangedColliders.clear();
    // Needed after the moves and refreshes above, before anyone searches the broad phase.
    simulation.Broad().Settle();
}

const HullOutline& SceneLink::HullOf(Mesh& mesh) {
    const std::pair key(Ref(&mesh), mesh.Version());
    if (const auto known = m_Hulls.find(key); known != m_Hulls.end())
        return known->second;
    // Drops hulls of freed meshes and of this mesh's older versions, so a mesh that changes often
    // keeps one entry. A reference returned earlier for such an entry ends here.
    std::erase_if(m_Hulls, [&](const auto& entry) { return !entry.first.first || entry.first.first == &mesh; });
    std::vector<Vec3> points;
    for (const MeshVertex& vertex : mesh.Data().vertices)
        points.push_back(vertex.position);
    return m_Hulls[key] = HullOutline::Around(points);
}

} // namespace engine::physics
