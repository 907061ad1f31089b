// The yardstick: the physics library's own ray-cast vehicles, as heavy and as large as the pickup, in its own world.
#pragma once

#include "bench/vehicle/Course.h"
#include "bench/vehicle/LapTimes.h"

#include <btBulletDynamicsCommon.h>

#include <memory>

namespace bench {

class LibraryFleet {
public:
    explicit LibraryFleet(int innerSteps);
    ~LibraryFleet();

    void Advance(LapTimes& time);
    Census TakeCensus() const;

private:
    void AddVehicle(const Vec3& start);

    int m_InnerSteps;
    btDefaultCollisionConfiguration m_Configuration;
    btCollisionDispatcher m_Dispatcher{&m_Configuration};
    btDbvtBroadphase m_BroadPhase;
    btSequentialImpulseConstraintSolver m_Solver;
    btDiscreteDynamicsWorld m_World{&m_Dispatcher, &m_BroadPhase, &m_Solver, &m_Configuration};
    btDefaultVehicleRaycaster m_Raycaster{&m_World};

    btTriangleMesh m_Triangles;
    std::unique_ptr<btBvhTriangleMeshShape> m_Ground;
    btBoxShape m_Chassis{btVector3(0.85f, 0.4f, 2.3f)};
    std::vector<std::unique_ptr<btRigidBody>> m_Bodies;
    std::vector<std::unique_ptr<btRaycastVehicle>> m_Vehicles;
};

} // namespace bench
