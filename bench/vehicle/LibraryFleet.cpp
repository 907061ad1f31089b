/*
 * Sets up a Bullet world with the course's ground as one static triangle mesh and a row of
 * ray-cast vehicles on it. The constructor fills the triangle list before it builds the mesh shape
 * from it, then adds the vehicles. Advance sets each wheel's engine force from the present speed,
 * untimed, and times the stepping alone; the steering is set once and stays.
 */
#include "bench/vehicle/LibraryFleet.h"

#include "engine/physics/shapes/BulletMaths.h"

namespace bench {

using physics::ToBullet;

LibraryFleet::LibraryFleet(int innerSteps) : m_InnerSteps(innerSteps) {
    const std::vector<Vec3> corners = GroundCorners();
    for (size_t i = 0; i < corners.size(); i += 3)
        m_Triangles.addTriangle(ToBullet(corners[i]), ToBullet(corners[i + 1]), ToBullet(corners[i + 2]));
    // The shape refers to m_Triangles and builds its search tree from what is in the list now, so
    // all triangles must be added first.
    m_Ground = std::make_unique<btBvhTriangleMeshShape>(&m_Triangles, true);
    m_World.setGravity({0, -9.81f, 0});
    m_World.setForceUpdateAllAabbs(false);
    m_World.addRigidBody(m_Bodies.emplace_back(std::make_unique<btRigidBody>(0.0f, nullptr, m_Ground.get())).get());
    for (int i = 0; i < k_Vehicles; ++i)
        AddVehicle(StartOf(i));
}

LibraryFleet::~LibraryFleet() {
    // m_World is declared before m_Bodies and so is destroyed after them; bodies still registered
    // then would be dangling pointers in its destructor.
    for (const auto& body : m_Bodies)
        m_World.removeRigidBody(body.get());
}

void LibraryFleet::AddVehicle(const Vec3& start) {
    btRigidBody& body =
        *m_Bodies.emplace_back(std::make_unique<btRigidBody>(1800.0f, nullptr, &m_Chassis, btVector3(3000, 3200, 900)));
    body.setCenterOfMassTransform(ToBullet(physics::Pose{start + 0.8f * k_Up}));
    body.setActivationState(DISABLE_DEACTIVATION);
    m_World.addRigidBody(&body);

    btRaycastVehicle::btVehicleTuning tuning;
    tuning.m_suspensionStiffness = 30;
    tuning.m_suspensionCompression = 3;
    tuning.m_suspensionDamping = 2.5f;
    tuning.m_maxSuspensionForce = 16000;
    tuning.m_frictionSlip = 1.3f;
    btRaycastVehicle& vehicle =
        *m_Vehicles.emplace_back(std::make_unique<btRaycastVehicle>(tuning, &body, &m_Raycaster));
    vehicle.setCoordinateSystem(0, 1, 2);
    // The front pair comes first, so wheels 0 and 1 are the ones steered below.
    for (const float z : {1.49f, -1.49f})
        for (const float x : {-0.85f, 0.85f})
            vehicle.addWheel({x, -0.23f, z}, {0, -1, 0}, {-1, 0, 0}, 0.3f, 0.35f, tuning, z > 0);
    for (const int wheel : {0, 1})
        vehicle.setSteeringValue(k_SteerDegrees * k_DegreesToRadians, wheel);
    m_World.addAction(&vehicle);
}

void LibraryFleet::Advance(LapTimes& time) {
    // A standing vehicle gets the full 1500 per wheel, one at 8 m/s gets 0.3 of it, 450, and from
    // 8.6 m/s on it gets none.
    for (const auto& vehicle : m_Vehicles)
        for (int wheel = 0; wheel < 4; ++wheel)
            vehicle->applyEngineForce(1500 * ThrottleAt(vehicle->getRigidBody()->getLinearVelocity().length()), wheel);
    // With 0 as the most substeps, Bullet takes the given time as a single step: four inner steps
    // are four of 0.005 s.
    time.Time([this] {
        for (int i = 0; i < m_InnerSteps; ++i)
            m_World.stepSimulation(k_StepLength / float(m_InnerSteps), 0);
    });
}

// Element [1][1] is the height of the chassis's up axis: 1 when level, 0 on its side. Census takes
// more than 0.8 as upright, a tilt of up to about 37 degrees.
Census LibraryFleet::TakeCensus() const {
    Census census;
    for (const auto& vehicle : m_Vehicles)
        census.Count(vehicle->getChassisWorldTransform().getBasis()[1][1],
                     vehicle->getRigidBody()->getLinearVelocity().length());
    return census;
}

} // namespace bench
