/*
 * Checks how forces, mass, damping and poses turn into motion when gravity is off. A test builds
 * crates, pushes or sets them, lets Steps run physics steps or game.Frames run drawn frames, and
 * then reads the body or its object. The expected numbers rest on a step of 0.02 s, a frame of
 * 1/60 s and a crate of 20 kg where no mass is given.
 */
#include "tests/engine/physics/PhysicsFixture.h"

namespace test {

class PhysicsBody : public PhysicsFixture {
protected:
    PhysicsBody() { Physics::SetGravity(Vec3(0)); }
};

TEST_F(PhysicsBody, ForcesCollectAndActForOneStep) {
    // The two pushes add up to 10: as a force 10 * 0.02 / 20 = 0.01, as an acceleration 10 * 0.02
    // = 0.2, as an impulse 10 / 20 = 0.5, as a velocity change 10.
    const std::pair<ForceKind, float> cases[] = {{ForceKind::Force, 0.01f},
                                                 {ForceKind::Acceleration, 0.2f},
                                                 {ForceKind::Impulse, 0.5f},
                                                 {ForceKind::VelocityChange, 10}};
    for (const auto [kind, speed] : cases) {
        const auto body = Crate({0, 5 * int(kind), 0});
        body->AddForce({4, 0, 0}, kind);
        body->AddForce({6, 0, 0}, kind);
        EXPECT_EQ(body->Velocity(), Vec3(0));
        // With three steps, a push that outlived its first step would show as a multiple of the
        // speed.
        Steps(3);
        EXPECT_THAT(body->Velocity(), IsNear(Vec3(speed, 0, 0), 1e-5f)) << int(kind);
    }
}

TEST_F(PhysicsBody, MassFollowsTheSolidCollidersUntilWritten) {
    const auto body = Crate({}, {2, 1, 4}, 120);
    Box("Sensor", {9, 0, 0}, Vec3(3), &body->GetObject())->SetTrigger(true);
    // For a box, x gets m / 12 * (height² + length²) = 10 * (1 + 16) = 170. The trigger must not
    // count.
    EXPECT_THAT(body->InertiaTensor(), IsNear(Vec3(170, 200, 50), 0.01f));

    std::vector<Vec3> corners;
    // The bits of i pick the corners of a second 2 x 1 x 4 box on top of the crate. Together they
    // are a 2 x 2 x 4 box centred at y = 0.5, still of 120 kg.
    for (int i = 0; i < 8; ++i)
        corners.emplace_back(i & 1 ? 1 : -1, i & 2 ? 1.5f : 0.5f, i & 4 ? 2 : -2);
    body->GetObject().Add<MeshCollider>([&](MeshCollider& hull) { hull.SetConvex(true), hull.SetPoints(corners); });
    EXPECT_THAT(body->CenterOfMass(), IsNear(Vec3(0, 0.5f, 0), 1e-4f));
    EXPECT_THAT(body->InertiaTensor(), IsNear(Vec3(200, 200, 80), 0.01f));

    body->SetCenterOfMass({0, 0, 1});
    body->SetAngularDamping(0);
    // The point is 1 m from the written centre, so the turn is 200 * 1 / 200 = 1 rad/s.
    body->AddForceAtPoint({200, 0, 0}, {0, 0, 2}, ForceKind::Impulse);
    Steps();
    EXPECT_THAT(body->AngularVelocity(), IsNear(Vec3(0, 1, 0), 1e-4f));
    EXPECT_GT(body->GetObject().Forward().x, 0);
}

TEST_F(PhysicsBody, DampingAndFreezingTakeSpeedAtTheNextStep) {
    const auto body = Crate({});
    body->SetVelocity({10, 10, 0});
    body->SetLinearDamping(5);
    body->SetConstraints(Freeze::PositionY | Freeze::Rotation);
    EXPECT_EQ(body->Velocity(), Vec3(10, 10, 0));
    body->AddForceAtPoint({0, 500, 0}, {1, 0, 0});
    Steps();
    // Damping takes 5 * 0.02 of the speed: 10 * (1 - 0.1) = 9.
    EXPECT_THAT(body->Velocity(), IsNear(Vec3(9, 0, 0), 1e-5f));
    EXPECT_EQ(body->AngularVelocity(), Vec3(0));
}

TEST_F(PhysicsBody, ForcesThatCannotActAreDropped) {
    const auto body = Crate({});
    body->AddForce({NAN, 0, 0});
    body->SetKinematic(true);
    body->AddForce({100, 0, 0});
    body->SetKinematic(false);
    Steps();
    Physics::SetMode(PhysicsMode::Scripted);
    body->AddForce({100, 0, 0});
    Steps();
    Physics::SetMode(PhysicsMode::FixedStep);
    Steps();
    // One surviving force would add 0.1 m/s and so 2 mm a step, and a NaN equals nothing.
    EXPECT_EQ(body->Position(), Vec3(0));
}

TEST_F(PhysicsBody, FramesSeeEvenMotionAndATeleportLeavesNoStreak) {
    const auto body = Crate({});
    Object& object = body->GetObject();
    body->SetInterpolates(true);
    body->SetVelocity({6, 0, 0});
    game.Frames(5);
    for (int frame = 0; frame < 12; ++frame) {
        const float before = object.Position().x;
        game.Frames();
        EXPECT_NEAR(object.Position().x - before, 0.1f, 1e-3f);
        EXPECT_GE(body->Position().x, object.Position().x);
    }
    object.SetPosition({100, 0, 0});
    EXPECT_EQ(body->Position(), Vec3(100, 0, 0));
    game.Frames();
    // One step covers 6 * 0.02 = 0.12 m; a blend with the old place near x = 2 would fall far
    // short of 100.
    EXPECT_NEAR(object.Position().x, 100.06f, 0.061f);
}

TEST_F(PhysicsBody, OnlyKinematicBodiesRideOnTheBodyAboveThem) {
    const auto loose = Crate({0, 5, 0}), fixed = Crate({0, 10, 0}), carrier = Crate({});
    fixed->SetKinematic(true);
    loose->GetObject().SetParent(&carrier->GetObject());
    fixed->GetObject().SetParent(&carrier->GetObject());
    carrier->SetInterpolates(true);
    carrier->SetVelocity({5, 0, 0});
    game.Frames(31);
    EXPECT_THAT(loose->GetObject().Position(), IsNear(Vec3(0, 5, 0), 1e-4f));
    EXPECT_THAT(fixed->Position() - carrier->Position(), IsNear(Vec3(0, 10, 0), 1e-4f));

    // Unlike motion from the solver, a written position carries the loose child along.
    carrier->GetObject().SetPosition(carrier->GetObject().Position() + Vec3(0, 0, 50));
    EXPECT_THAT(loose->Position(), IsNear(Vec3(0, 5, 50), 1e-4f));
}

} // namespace test
