/*
 * Builds a Bullet world with one heavy open-topped chassis and a loose box for each given
 * position, so that a load can be timed there. The constructor puts the chassis into m_Bodies
 * first, and Step and CountOnBed rely on that place. Step drives the chassis by setting its
 * velocities, so the boxes move only through contact and gravity.
 */
#include "bench/cargo/LibraryLoad.h"

#include "engine/physics/shapes/BulletMaths.h"

namespace bench {

LibraryLoad::LibraryLoad(std::span<const engine::Vec3> middles) {
    btContactSolverInfo& solver = m_World.getSolverInfo();
    solver.m_numIterations = 5;
    solver.m_warmstartingFactor = 0.85f;
    solver.m_solverMode = SOLVER_SIMD | SOLVER_USE_WARMSTARTING | SOLVER_USE_2_FRICTION_DIRECTIONS |
                          SOLVER_ENABLE_FRICTION_DIRECTION_CACHING |
                          SOLVER_DISABLE_VELOCITY_DEPENDENT_FRICTION_DIRECTION |
                          SOLVER_INTERLEAVE_CONTACT_AND_FRICTION_CONSTRAINTS;
    solver.m_splitImpulsePenetrationThreshold = -0.004f;
    m_World.setGravity({0, -9.81f, 0});

    // The floor is 0.2 thick to either side of its centre, so at -0.2 its top lies at y = 0, the
    // level from which the middles are measured.
    m_Chassis.addChildShape(btTransform(btQuaternion::getIdentity(), {0, -0.2f, 0}), &m_Floor);
    for (int side = 0; side < 4; ++side) {
        // Quarter turns about y make four walls of one shape: side 1 takes the offset (0.8, 0.17,
        // 0) to (0, 0.17, -0.8) and turns the wall with it.
        const btQuaternion turn({0, 1, 0}, float(side) * SIMD_HALF_PI);
        m_Chassis.addChildShape(btTransform(turn, quatRotate(turn, {0.8f, 0.17f, 0})), &m_Wall);
    }
    btRigidBody& chassis = Add(m_Chassis, 1800, {0, 0, 0}, 1);
    chassis.setLinearFactor({1, 0, 1});
    chassis.setAngularFactor({0, 1, 0});
    for (const engine::Vec3& middle : middles) {
        btRigidBody& box = Add(m_Box, 20, engine::physics::ToBullet(middle), 1.1f);
        box.setCollisionFlags(box.getCollisionFlags() | btCollisionObject::CF_HAS_FRICTION_ANCHOR);
    }
}

LibraryLoad::~LibraryLoad() {
    // Members are destroyed in reverse order, the bodies before the world, so the world must let
    // go of them here.
    for (const auto& body : m_Bodies)
        m_World.removeRigidBody(body.get());
}

btRigidBody& LibraryLoad::Add(btCollisionShape& shape, float mass, const btVector3& place, float friction) {
    btVector3 inertia;
    shape.calculateLocalInertia(mass, inertia);
    btRigidBody& body = *m_Bodies.emplace_back(std::make_unique<btRigidBody>(mass, nullptr, &shape, inertia));
    body.setCenterOfMassTransform(btTransform(btQuaternion::getIdentity(), place));
    body.setFriction(friction);
    body.setActivationState(DISABLE_DEACTIVATION);
    m_World.addRigidBody(&body);
    return body;
}

void LibraryLoad::Step(float seconds, float speed, float turnRate) {
    constexpr int k_InnerSteps = 4;
    btRigidBody& chassis = *m_Bodies.front();
    chassis.setLinearVelocity(chassis.getWorldTransform().getBasis() * btVector3(0, 0, speed));
    chassis.setAngularVelocity({0, turnRate, 0});
    for (int i = 0; i < k_InnerSteps; ++i)
        m_World.stepSimulation(seconds / k_InnerSteps, 0);
}

int LibraryLoad::CountOnBed() const {
    const btVector3& bed = m_Bodies.front()->getCenterOfMassPosition();
    return int(std::ranges::count_if(m_Bodies | std::views::drop(1), [&](const auto& box) {
        return box->getCenterOfMassPosition().distance(bed) < 2;
    }));
}

} // namespace bench
