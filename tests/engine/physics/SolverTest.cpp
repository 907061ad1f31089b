/*
 * Runs whole scenes through the contact and joint solver under the fixture's gravity, or without
 * it in the wall test. Each test places crates, ground or joints, advances by fixed steps or game
 * time, and compares resting places, speeds or distances with values worked out by hand. Many
 * start positions are chosen to the centimetre so that contacts meet seams, gaps or overlaps, and
 * changing one can leave a test passing without its hard case.
 */
#include "engine/physics/Joint.h"
#include "tests/engine/physics/PhysicsFixture.h"
#include "tests/support/AllocationCount.h"

namespace test {

using PhysicsSolver = PhysicsFixture;

TEST_F(PhysicsSolver, AFastCrateLandsSleepsAndFallsWhenTheGroundGoes) {
    const auto ground = FlatGround();
    const auto crate = Crate({0.3f, 3, 0.2f}, Vec3(0.5f));
    // At 30 m/s the crate moves 0.6 m a step, more than its own height of 0.5 m, so it could jump
    // past the surface between two steps.
    crate->SetVelocity({0, -30, 0});
    Steps(200);
    EXPECT_NEAR(crate->Position().y, 0.25f, 0.01f);
    EXPECT_TRUE(crate->IsAsleep());
    // The crate is asleep here, so losing its support has to wake it. One second of free fall is
    // about 4.9 m.
    ground->SetEnabled(false);
    Steps(50);
    EXPECT_LT(crate->Position().y, -3);
}

TEST_F(PhysicsSolver, SleepersGiveWayInTheStepInWhichTheyAreHit) {
    FlatGround();
    // The crates are 1 m wide, which leaves a gap of 2 cm between them: the push has to pass
    // through both sleepers.
    const auto last = Crate({1.32f, 0.5f, 0.2f}), first = Crate({0.3f, 0.5f, 0.2f});
    Steps(200);
    ASSERT_TRUE(first->IsAsleep() && last->IsAsleep());
    // The truck starts 0.1 m above the ground and covers the 1.2 m to the first crate in three
    // steps, before it can touch down and rub. Sharing its momentum with two crates of 20 kg
    // leaves 1800 * 20 / 1840 = 19.6 m/s; a sleeper that acted as a fixed obstacle would cost far
    // more.
    const auto truck = Crate({-1.9f, 0.6f, 0.2f}, Vec3(1), 1800);
    truck->SetVelocity({20, 0, 0});
    Steps(8);
    EXPECT_GT(truck->Velocity().x, 18);
    EXPECT_GT(last->Velocity().x, 18);
}

TEST_F(PhysicsSolver, ACrateSlidesOverTheSeamsOfTheGround) {
    FlatGround();
    const auto crate = Crate({-25, 0.5f, 0.1f});
    crate->Get<Collider>()->SetMaterial(PhysicsMaterial::Frictionless());
    crate->SetVelocity({10, 0, 1});
    Steps(200);
    // Four seconds without loss: -25 + 10 * 4 = 15 and 0.1 + 1 * 4 = 4.1. A seam that caught the
    // crate's edge would slow, lift or turn it aside.
    EXPECT_THAT(crate->Position(), IsNear(Vec3(15, 0.5f, 4.1f), 0.05f));
}

TEST_F(PhysicsSolver, ATruckGlancesOffTheSeamsOfAWall) {
    Physics::SetGravity(Vec3(0));
    std::vector<Vec3> wall;
    // Ten panels of 3 x 4 m stand in the plane x = 0, each made of two triangles. A corner's x
    // runs along the wall and its y upwards.
    for (float z = 0; z < 30; z += 3)
        for (const Vec2& corner : {Vec2(0, 0), {3, 0}, {3, 4}, {0, 0}, {3, 4}, {0, 4}})
            wall.emplace_back(0, corner.y, z + corner.x);
    Object::Create("Wall")->Add<MeshCollider>()->SetPoints(wall);
    // The starts shift by 0.25 m over the length of one panel, so the truck's corner meets the
    // seams at twelve different places.
    for (float z = 5; z < 8; z += 0.25f) {
        const Vec3 way = FromEuler(0, 15, 0) * k_Forward;
        const auto truck = Crate(Vec3(-1, 2, z) - way * 4.0f, {1.7f, 1, 4.4f}, 1000);
        truck->Get<Collider>()->SetMaterial({.friction = 0.3f});
        truck->GetObject().SetRotation(LookRotation(way));
        truck->SetVelocity(way * 20.0f);
        Steps(25);
        // Of 20 m/s, 19.3 run along the wall and 5.2 into it. Friction of 0.3 may take about 0.3 *
        // 5.2 = 1.6 from the first, so less than 15 means that a seam has stopped the truck.
        EXPECT_GT(truck->Velocity().z, 15) << z;
        EXPECT_LT(truck->Position().x, 0) << z;
        truck->GetObject().Destroy();
    }
}

TEST_F(PhysicsSolver, ATruckWhoseTailgateHasGoneIntoAWallSlidesOffIt) {
    // The ground climbs 1.8 m per metre between z = 0 and z = 8, a wall of about 61 degrees.
    Ground(20, [](float, float z) { return std::clamp(z, 0.0f, 8.0f) * 1.8f; });
    const Quat noseUp = FromEuler(-29, 180, 0); // the tail lies flat on the wall
    const Vec3 gate(0, 0.47f, -2.23f);
    // A point 2 cm inside the gate's centre is laid on the wall. The gate, 8 cm thick, is then 6
    // cm deep in it, while the truck's own tail at -2.2 stays 1 cm clear. The solver has to push
    // the gate out on the near side, although its centre is already behind the surface.
    const auto truck = Crate(Vec3(0.2f, 5, 5 / 1.8f) - noseUp * (gate + k_Forward * 0.02f), {1.7f, 0.3f, 4.4f}, 1000);
    const auto tailgate = Box("Tailgate", gate, {1.06f, 0.32f, 0.08f}, &truck->GetObject());
    for (const Ref<Collider> part : {truck->Get<Collider>(), Ref<Collider>(tailgate)})
        part->SetMaterial({.friction = 0.3f});
    truck->GetObject().SetRotation(noseUp);
    Steps(200);
    // Lying flat on the level ground, the truck's centre is at half its height, 0.15 m.
    EXPECT_LT(truck->Position().y, 0.2f);
}

TEST_F(PhysicsSolver, AStackStaysOnAMovingSlopeFarFromTheOrigin) {
    // Near 1500 a float has steps of about 0.12 mm, which contacts computed in world coordinates
    // would feel.
    const Vec3 start(20, 10, 1500);
    const Quat tilt = FromEuler(10, 0, 0);
    const auto bed = Crate(start, {3, 1, 3});
    bed->SetKinematic(true);
    bed->GetObject().SetRotation(tilt);
    std::vector<Ref<RigidBody>> stack;
    for (int level = 0; level < 3; ++level) {
        stack.push_back(Crate(start + tilt * Vec3(0, 0.75f + 0.5f * float(level), 0), Vec3(0.5f)));
        stack.back()->GetObject().SetRotation(tilt);
    }
    Steps(20);
    // Taken after the stack has settled, so that only slipping during the ride counts.
    const Vec3 top = stack.back()->Position() - bed->Position();

    const AllocationCount allocations;
    for (int step = 1; step <= 1500; ++step) {
        // 1 - cos starts without speed, so the bed sets off without a jerk. It then swings 2 m to
        // the side and back, nearly five times in 30 s.
        bed->MoveTo(start + Vec3(1, 0.2f, 0) * (1 - std::cos(float(step) * 0.02f)));
        Steps();
    }
    EXPECT_EQ(allocations.Get(), 0u);
    EXPECT_THAT(stack.back()->Position() - bed->Position(), IsNear(top, 0.02f));
}

TEST_F(PhysicsSolver, LayersAndIgnoredPairsPassThrough) {
    const auto ground = FlatGround();
    const auto solid = Crate({0, 1, 0}), layered = Crate({3, 1, 0}), ignored = Crate({6, 1, 0}),
               ghost = Crate({9, 1, 0});
    layered->GetObject().SetLayer(Layer::SoundLevel);
    Physics::IgnoreCollision(*ignored->Get<Collider>(), *ground);
    ghost->SetDetectsCollisions(false);
    Steps(50);
    EXPECT_NEAR(solid->Position().y, 0.5f, 0.01f);
    // One second of free fall takes them from 1 to about -3.9.
    for (const auto& body : {layered, ignored, ghost})
        EXPECT_LT(body->Position().y, -2);
}

TEST_F(PhysicsSolver, CollidersWhoseBodyGoesBecomeScenery) {
    const auto lower = Crate({0, 5, 0}), upper = Crate({0, 6.5f, 0});
    const auto collider = lower->Get<Collider>();
    ASSERT_EQ(collider->Body(), lower.Get());
    lower->DestroyNow();
    game.Seconds(1);
    EXPECT_EQ(collider->Body(), nullptr);
    // The collider stays at y = 5 as a fixed thing, and the upper crate comes to rest on it: 5 +
    // 0.5 + 0.5.
    EXPECT_NEAR(upper->Position().y, 6, 0.01f);
}

TEST_F(PhysicsSolver, AJointKeepsItsLimitsAndItsDrive) {
    const auto anchor = Crate({0, 5, 0}), body = Crate({3, 5, 0});
    anchor->SetKinematic(true);
    const auto joint = body->GetObject().Add<Joint>();
    // The limits count from the pose at connecting, so x = 0.2 means a world x of 3.2.
    joint->Connect(anchor);
    joint->settings = {.x = JointAxis::Limited(-0.1f, 0.2f),
                       .y = {.spring = 500, .damper = 100},
                       .z = JointAxis::Locked(),
                       .angularX = JointAxis::Limited(-5, 20),
                       .angularY = JointAxis::Locked(),
                       .angularZ = JointAxis::Locked()};
    for (int step = 0; step < 200; ++step) {
        body->AddForce({100, 0, 100});
        body->AddTorque({10, 10, 0});
        Steps();
    }
    // The spring on y has no limit and sags until it carries the weight: 20 * 9.81 / 500 = 0.39 m.
    EXPECT_THAT(body->Position(), IsNear(Vec3(3.2f, 5 - 20 * 9.81f / 500, 0), 0.01f));
    EXPECT_LT(Angle(body->Rotation(), FromEuler(20, 0, 0)), 0.5f);
}

TEST_F(PhysicsSolver, SoftLimitsYieldAndSpringBack) {
    const auto anchor = Crate({0, 5, 0}), body = Crate({3, 5, 0});
    anchor->SetKinematic(true);
    const auto joint = body->GetObject().Add<Joint>();
    joint->Connect(anchor);
    joint->settings = {.x = JointAxis::SoftlyLimited(-0.1f, 0.1f, 500, 100),
                       .y = JointAxis::Locked(),
                       .z = JointAxis::Locked(),
                       .angularX = JointAxis::Locked(),
                       .angularY = JointAxis::SoftlyLimited(-5, 5, 500, 50),
                       .angularZ = JointAxis::Locked()};
    const auto angleUnder = [&](float load) {
        for (int step = 0; step < 200; ++step) {
            body->AddTorque({0, load, 0});
            body->AddForce({load, 0, 0});
            Steps();
        }
        return Angle(body->Rotation(), Quat(1, 0, 0, 0));
    };
    // Beyond its limit each axis acts as a spring. 100 / 500 is 0.2 rad or 11.5 degrees past the
    // 5, and for the force 0.2 m past 3.1.
    EXPECT_NEAR(angleUnder(100), 5 + glm::degrees(100.0f / 500), 1);
    EXPECT_NEAR(body->Position().x, 3.1f + 100.0f / 500, 0.01f);
    // Without a load the springs must bring the body back inside. Where it rests between the
    // limits is left open.
    EXPECT_LT(angleUnder(0), 5.1f);
    EXPECT_LT(body->Position().x, 3.11f);
}

TEST_F(PhysicsSolver, AJointBreaksOnlyAboveItsForce) {
    const auto body = Crate({});
    const auto joint = body->GetObject().Add<Joint>();
    joint->settings = {.y = JointAxis::Locked(), .breakForce = 250};
    game.Seconds(0.5f);
    ASSERT_TRUE(joint);
    // The joint carries the weight: 20 * 9.81 = 196 N is below 250, 30 * 9.81 = 294 N is above.
    body->SetMass(30);
    game.Seconds(0.5f);
    EXPECT_FALSE(joint);
    EXPECT_LT(body->Position().y, -0.5f);
}

} // namespace test
