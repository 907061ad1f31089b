/*
 * Checks which notices colliders and bodies get when triggers and collisions begin, last and end.
 * Witnesses write down the calls, the tests move or switch things between steps, and Take returns
 * the notes so far and clears them. PhysicsTrigger offers a trigger zone and a kinematic body that
 * starts inside it; the collision tests build their scenes from the plain fixture.
 */
#include "engine/physics/SphereCollider.h"
#include "tests/engine/physics/PhysicsFixture.h"

namespace test {

class PhysicsTrigger : public PhysicsFixture {
protected:
    PhysicsTrigger() {
        zone->SetTrigger(true);
        body->SetKinematic(true);
    }

    Ref<BoxCollider> zone = Box("Zone", {}, Vec3(4));
    Ref<Witness> inZone = zone->GetObject().Add<Witness>();
    // Members are made in the order they are declared, so rig has to stand before the body and the
    // part that use it.
    Ref<Object> rig = Object::Create("Rig");
    Ref<RigidBody> body = rig->Add<RigidBody>();
    Ref<BoxCollider> part = Box("Part", {}, Vec3(1), rig);
    Ref<Witness> onBody = rig->Add<Witness>(), onPart = part->GetObject().Add<Witness>();
};

TEST_F(PhysicsTrigger, BothSidesAndTheBodyAreTold) {
    Steps(4);
    // The zone reaches to 2 and the part 0.5 to each side, so they touch up to x = 2.5.
    rig->SetPosition({2.45f, 0, 0});
    Steps();
    rig->SetPosition({2.55f, 0, 0});
    Steps(2);
    EXPECT_EQ(inZone->Take(), "enter Part, exit Part");
    EXPECT_EQ(onPart->Take(), "enter Zone, exit Zone");
    EXPECT_EQ(onBody->Take(), "enter Zone, exit Zone");
    // Five steps overlap: the first is told as an entry, the other four as stays.
    EXPECT_EQ(inZone->stays, 4);
}

TEST_F(PhysicsTrigger, SwitchingOffEndsAPairWithoutAWord) {
    Steps();
    // Unlike a move out of the zone, a step with the part off ends the pair without an exit.
    part->SetEnabled(false);
    Steps();
    part->SetEnabled(true);
    Steps();
    zone->GetObject().Destroy();
    game.Frames(3);
    EXPECT_EQ(onBody->Take(), "enter Zone, enter Zone");
}

TEST_F(PhysicsTrigger, WhatWasOffOnlyBetweenTwoStepsWasNeverAway) {
    Steps();
    // At 1 the pair still overlaps and nothing is told; at 50 it has parted, which is told as an
    // exit although the rig was off in between.
    for (const float x : {1.0f, 50.0f}) {
        rig->SetActive(false);
        rig->SetPosition({x, 0, 0});
        rig->SetActive(true);
        Steps();
    }
    EXPECT_EQ(inZone->Take(), "enter Part, exit Part");
}

TEST_F(PhysicsTrigger, AnEntryThatACallbackHeldBackIsToldLater) {
    const auto second = Box("Second", {}, Vec3(1), rig);
    // Both enter in one step, but the first callback switches Second off before its entry is told.
    inZone->then = [&](Collider&) { second->SetEnabled(false); };
    Steps();
    second->SetEnabled(true);
    Steps();
    EXPECT_EQ(inZone->Take(), "enter Part, enter Second");
}

TEST_F(PhysicsTrigger, AGrowingTriggerMeetsTheTriggerOfABody) {
    part->SetTrigger(true);
    rig->SetPosition({0, 8, 0});
    Steps();
    EXPECT_EQ(inZone->Take(), "");
    // Four times the height makes the zone reach up to 8 instead of 2, past the part's underside
    // at 7.5.
    zone->GetObject().SetLocalScale({1, 4, 1});
    Steps();
    EXPECT_EQ(inZone->Take(), "enter Part");
}

TEST_F(PhysicsTrigger, ASphereFeelsTheTrianglesOfTheGround) {
    Ground(4, [](float x, float) { return x; })->GetObject().SetPosition({50, 0, 0});
    part->Destroy();
    rig->Add<SphereCollider>()->SetTrigger(true);
    // The slope is 45 degrees, so the distance to it is height / √2: 0.509 at 0.72 and 0.495 at
    // 0.7, on either side of the radius of 0.5.
    for (const float height : {0.72f, 0.7f, 0.72f}) {
        rig->SetPosition({50, height, 0});
        Steps();
    }
    EXPECT_EQ(onBody->Take(), "enter Ground, exit Ground");
}

TEST_F(PhysicsTrigger, ACallbackMayDestroyAnything) {
    Box("Second", {}, Vec3(1), rig);
    // Second goes with the rig before its entry is told, so only Part is noted.
    inZone->then = [&](Collider&) { rig->DestroyNow(); };
    game.Frames(5);
    EXPECT_EQ(inZone->Take(), "enter Part");
}

using PhysicsCollision = PhysicsFixture;

TEST_F(PhysicsCollision, TellsOfImpulseSpeedAndContacts) {
    Physics::SetGravity(Vec3(0));
    const auto onWall = Box("Wall", {2, 0, 0}, {1, 9, 9})->GetObject().Add<Witness>();
    const auto crate = Crate({});
    const auto onCrate = crate->GetObject().Add<Witness>();
    crate->SetVelocity({5, 0, 0});
    Steps(15);
    ASSERT_EQ(onCrate->Take(), "hit Wall");
    const Collision hit = onCrate->hit;
    // Mass 20 stopped from speed 5 gives 100, against the way it flew.
    EXPECT_THAT(hit.impulse, IsNear(Vec3(-100, 0, 0), 5));
    EXPECT_THAT(hit.relativeVelocity, IsNear(Vec3(-5, 0, 0), 1e-3f));
    ASSERT_FALSE(hit.Contacts().empty());
    EXPECT_THAT(hit.Contacts()[0].normal, IsNear(Vec3(-1, 0, 0), 0.01f));
    EXPECT_NEAR(hit.Contacts()[0].point.x, 1.5f, 0.03f);
    EXPECT_FALSE(hit.body);
    EXPECT_EQ(onWall->hit.body, crate);
    EXPECT_EQ(onWall->hit.impulse, -hit.impulse);

    crate->SetVelocity({-5, 0, 0});
    Steps(5);
    EXPECT_EQ(onCrate->Take(), "part Wall");
}

TEST_F(PhysicsCollision, BeginsAnewWithABlowByWhatWasOnlyGrazed) {
    FlatGround();
    const auto crate = Crate({0, 0.5f, 0});
    const auto witness = crate->GetObject().Add<Witness>();
    // No parting is told between the two passes, yet the blow must count as a new hit.
    for (const float speed : {3.0f, -5.0f}) { // it slides, and is then thrown to the ground
        crate->SetVelocity(speed > 0 ? Vec3(speed, 0, 0) : Vec3(0, speed, 0));
        Steps(10);
        EXPECT_EQ(witness->Take(), "hit Ground") << speed;
    }
}

TEST_F(PhysicsCollision, AlsoBeginsWithWhatIsPlacedAnewBehindOneThatRollsAway) {
    Physics::SetGravity(Vec3(0));
    const auto crate = Crate({});
    const auto witness = crate->GetObject().Add<Witness>();
    const auto train = Box("Train", {});
    train->GetObject().Add<RigidBody>()->SetKinematic(true);
    crate->SetVelocity({5, 0, 0});
    // Each step the train gains 0.4 - 0.1 = 0.3 on a gap of 2, so it catches up after seven.
    for (float x = -3; x < 1; x += 0.4f) {
        train->GetObject().SetPosition({x, 0, 0});
        Steps();
    }
    EXPECT_EQ(witness->Take(), "hit Train");
}

TEST_F(PhysicsCollision, ABodyAtRestIsOneCollisionThatStays) {
    FlatGround();
    const auto crate = Crate({0, 0.6f, 0});
    Box("Outrigger", {2, 0, 0}, Vec3(1), &crate->GetObject());
    const auto witness = crate->GetObject().Add<Witness>();
    Steps(150);
    ASSERT_TRUE(crate->IsAsleep());
    witness->stays = 0;
    // Two boxes of one body touch the ground, yet it is one stay a step, even asleep.
    Steps(10);
    EXPECT_EQ(witness->Take(), "hit Ground");
    EXPECT_EQ(witness->stays, 10);
}

} // namespace test
