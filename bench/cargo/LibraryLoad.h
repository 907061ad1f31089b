// The yardstick: the same boxes on a plain chassis, in the physics library's own world with our solver's settings.
#pragma once

#include "engine/maths/Maths.h"

#include <btBulletDynamicsCommon.h>

#include <memory>
#include <span>

namespace bench {

class LibraryLoad {
public:
    explicit LibraryLoad(std::span<const engine::Vec3> middles); // from the middle of the bed's floor
    ~LibraryLoad();

    // The chassis slides over the ground at this speed and turn rate.
    void Step(float seconds, float speed, float turnRate);
    int CountOnBed() const;

private:
    btRigidBody& Add(btCollisionShape& shape, float mass, const btVector3& place, float friction);

    btDefaultCollisionConfiguration m_Configuration;
    btCollisionDispatcher m_Dispatcher{&m_Configuration};
    btDbvtBroadphase m_BroadPhase;
    btSequentialImpulseConstraintSolver m_Solver;
    btDiscreteDynamicsWorld m_World{&m_Dispatcher, &m_BroadPhase, &m_Solver, &m_Configuration};

    btBoxShape m_Box{btVector3(0.245f, 0.245f, 0.245f)};
    btBoxShape m_Floor{btVector3(0.85f, 0.2f, 0.85f)}, m_Wall{btVector3(0.04f, 0.17f, 0.85f)};
    btCompoundShape m_Chassis;
    std::vector<std::unique_ptr<btRigidBody>> m_Bodies; // the chassis first
};

} // namespace bench
