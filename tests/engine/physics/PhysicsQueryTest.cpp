/*
 * Checks casts, sweeps, overlaps and closest points against scenes whose answers can be worked out
 * by hand. Queries must see the world as it is at that moment, so some tests move or destroy
 * something and ask again without a step in between. GroundProbe is held against ClosestPoint on
 * rough ground, and a PhysicsScene must keep its bodies and notices apart from the main world.
 */
#include "engine/physics/PhysicsQuery.h"
#include "engine/physics/PhysicsScene.h"

#include "engine/core/Random.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/GroundProbe.h"
#include "tests/engine/physics/PhysicsFixture.h"

namespace test {

using PhysicsQueries = PhysicsFixture;

TEST_F(PhysicsQueries, EveryCastMeetsEveryKindOfCollider) {
    // Each shape has its top 0.5 above its origin, so at height 1 and twice the size the top lies
    // at 1 + 2 × 0.5 = 2.
    const char* const tops[] = {
        R"("BoxCollider": {})",
        R"("SphereCollider": {})",
        R"("CapsuleCollider": {"center": [0, -0.5, 0]})",
        R"("MeshCollider": {"convex": true, "points": [[-1,0.5,-1], [0,0.5,1], [1,0.5,-1], [0,-1,0], [0,0,0]]})",
        R"("MeshCollider": {"points": [[-1,0.5,-1], [0,0.5,1], [1,0.5,-1]]})",
    };
    for (const std::string top : tops) {
        SCOPED_TRACE(top);
        const auto object =
            game.Spawn(R"({"position": [9, 1, 900], "rotation": [0, 30, 0], "scale": 2, "components": {)" + top + "}}");
        // down has length 3, yet distances must come back in metres.
        const Vec3 from(9, 7, 900), down(0, -3, 0);
        // From 7 down to 2 is 5, less what each shape reaches below its start: 0.5, 0.25 and 0.3.
        const std::pair<PhysicsQuery::Hit, float> casts[] = {
            {PhysicsQuery::Ray(from, down, k_Infinity), 5},
            {PhysicsQuery::Sphere(from, 0.5f, down, 9), 4.5f},
            {PhysicsQuery::Box(from, {0.01f, 0.25f, 0.01f}, FromEuler(0, 10, 0), down, 9), 4.75f},
            {PhysicsQuery::Capsule(from, from + k_Up, 0.3f, down, 9), 4.7f},
        };
        for (const auto& [hit, distance] : casts) {
            ASSERT_TRUE(hit) << distance;
            EXPECT_NEAR(hit->distance, distance, 0.01f);
            EXPECT_THAT(hit->point, IsNear(Vec3(9, 2, 900), 0.03f));
            EXPECT_THAT(hit->normal, IsNear(k_Up, 0.03f));
        }
        EXPECT_FALSE(PhysicsQuery::Line(from, {9, 2.1f, 900}));
        // A cast ignores what it starts in.
        EXPECT_FALSE(PhysicsQuery::Sphere({9, 2.2f, 900}, 0.5f, down, 9));
        EXPECT_FALSE(PhysicsQuery::Box({9, 2.2f, 900}, Vec3(0.5f), {}, down, 9));
        // Gone for queries at once, with no step or frame in between.
        object->Destroy();
        EXPECT_FALSE(PhysicsQuery::Ray(from, down, 9));
    }
}

TEST_F(PhysicsQueries, FiltersAndPosesWrittenJustNowCount) {
    const auto hidden = Box("Hidden", {0, 0, 2}), trigger = Box("Trigger", {0, 0, 4}), wall = Box("Wall", {0, 0, 8});
    const auto crate = Crate({50, 0, 0});
    hidden->GetObject().SetLayer(Layer::IgnoreCasts);
    trigger->SetTrigger(true);
    Steps();
    // No step follows, so the casts must read the new position, between the trigger and the wall.
    crate->GetObject().SetPosition({0, 0, 6});

    const auto first = [](const QueryFilter& filter) {
        const auto hit = PhysicsQuery::Ray({}, k_Forward, 20, filter);
        return hit ? hit->collider->Name() : "";
    };
    const Ref<Collider> both[] = {crate->Get<Collider>(), wall};
    EXPECT_EQ(first({}), "Crate");
    EXPECT_EQ(first({.layers = LayerMask::All()}), "Hidden");
    EXPECT_EQ(first({.hitTriggers = true}), "Trigger");
    EXPECT_EQ(first({.leaveOutBody = crate.Get()}), "Wall");
    EXPECT_EQ(first({.leaveOut = both}), "");

    // Three colliders lie on the ray but only two fit. The nearest must be kept, in order; the
    // crate's face is at 6 - 0.5 = 5.5.
    CastHit buffer[2];
    const auto hits = PhysicsQuery::RayAll({}, k_Forward, 20, buffer, {.hitTriggers = true});
    ASSERT_EQ(hits.size(), 2u);
    EXPECT_EQ(hits[0].collider, trigger.Get());
    EXPECT_NEAR(hits[1].distance, 5.5f, 1e-4f);
    Ref<Collider> found[4];
    // The crate ends at 6.5 and the wall begins at 7.5, both 0.5 from the centre.
    EXPECT_EQ(PhysicsQuery::OverlapSphere({0, 0, 7}, 0.6f, found).size(), 2u);
}

TEST_F(PhysicsQueries, EachOfThousandsAlongARoadIsFound) {
    std::vector<Ref<BoxCollider>> posts;
    // Seven columns stand 3 apart and each repeats every 2.8 metres, so no two posts overlap.
    for (int i = 0; i < 4000; ++i)
        posts.push_back(Box("Post", {i % 7 * 3, 0, float(i) * 0.4f}));
    for (const Ref<BoxCollider>& post : posts) {
        const auto hit = PhysicsQuery::Ray(post->GetObject().Position() + k_Up, -k_Up, 1);
        ASSERT_TRUE(hit && hit->collider == post.Get());
    }
}

TEST_F(PhysicsQueries, TwoCollidersAreComparedEvenWhenOff) {
    const auto one = Box("One", {0.8f, 0.1f, 0}), other = Box("Other", {});
    one->SetEnabled(false);
    // They overlap by 0.2 along x and 0.9 along y, and the shortest way out is expected.
    const auto penetration = PhysicsQuery::PenetrationOf(*one, *other);
    ASSERT_TRUE(penetration);
    EXPECT_THAT(penetration->direction * penetration->depth, IsNear(Vec3(0.2f, 0, 0), 0.005f));
    one->GetObject().SetPosition({1.1f, 0, 0});
    EXPECT_FALSE(PhysicsQuery::Overlap(*one, *other));
    EXPECT_THAT(one->ClosestPoint({5, 5, 0}), IsNear(Vec3(1.6f, 0.5f, 0), 1e-5f));
}

// Where a sweep ends, the nearest point of the ground must be one radius away, and no point nearer on the way.
TEST_F(PhysicsQueries, TheGroundProbeIsExactOnRoughGround) {
    const auto ground = Ground(8, [](float x, float z) { return 0.5f * std::sin(x * 2.1f) * std::cos(z * 1.7f); });
    for (int i = 0; i < 300; ++i) {
        const Vec3 from(Random::Range(-4.0f, 4.0f), 1.2f, Random::Range(-4.0f, 4.0f));
        const Vec3 direction = Normalized(Vec3(Random::Range(-1.0f, 1.0f), -1, Random::Range(-1.0f, 1.0f)));
        // Every third sweep has no radius and is a plain ray.
        const float radius = i % 3 ? Random::Range(0.1f, 0.6f) : 0;
        CastHit hit;
        // A reach of 3 is just enough: the flattest direction falls 1 in √3, so the 1.7 from 1.2
        // down to -0.5 takes 2.94.
        ASSERT_TRUE(GroundProbe::Sweep(from, direction, radius, i % 2 ? 3 : 30, LayerMask::All(), nullptr, hit));
        const Vec3 end = from + direction * hit.distance, before = end - direction * 0.05f;
        ASSERT_THAT(ground->ClosestPoint(end), IsNear(hit.point, 2e-3f));
        ASSERT_NEAR(Distance(ground->ClosestPoint(end), end), radius, 1e-4f);
        ASSERT_GT(Distance(ground->ClosestPoint(before), before), radius);
    }
}

TEST_F(PhysicsQueries, ABodyIsSweptWithAllItsCollidersAndNotAgainstThem) {
    FlatGround();
    const auto body = Crate({0, 5, 0});
    Box("Arm", {3, -1, 0}, Vec3(1), &body->GetObject());
    Box("Foot", {0, -2, 0}, Vec3(1), &body->GetObject());
    const auto post = Box("Post", {3, 1, 0}, {0.2f, 2, 0.2f});
    // The arm's underside is at 3.5 and the post's top at 2, so the body stops after 1.5, before
    // the foot has gone its 2.5 to the ground. The foot is 1 below the crate and must not stop it.
    const auto hit = PhysicsQuery::Sweep(*body, -k_Up, 9);
    ASSERT_TRUE(hit);
    EXPECT_EQ(hit->collider, post.Get());
    EXPECT_NEAR(hit->distance, 1.5f, 2e-3f);
    EXPECT_FALSE(PhysicsQuery::Sweep(*body, -k_Up, 0));
}

TEST_F(PhysicsQueries, AWorldOfItsOwnIsSteppedByHandAndSeenByNobody) {
    FlatGround();
    const auto outside = Crate({9, 5, 0});
    const Ref<Object> root = Object::Create("Other");
    const auto scene = root->Add<PhysicsScene>();
    Box("Floor", {0, -4, 0}, {9, 1, 9}, root);
    const Ref<Object> crate = &Box("Crate", {0, 2, 0}, Vec3(1), root)->GetObject();
    crate->Add<RigidBody>();
    const auto witness = crate->Add<Witness>();
    // The other world's crate hangs in the way at 2, but the ray must go on to the ground.
    EXPECT_NEAR(PhysicsQuery::Ray({0, 9, 0}, -k_Up, 20)->distance, 9, 1e-4f);

    for (int i = 0; i < 150; ++i)
        scene->Simulate(0.02f);
    // The floor's top is at -3.5, so the crate's centre rests at -3, after a fall through the main
    // world's ground at 0.
    EXPECT_NEAR(crate->Position().y, -3, 0.02f);
    EXPECT_EQ(witness->Take(), "");
    EXPECT_EQ(outside->Position().y, 5);
    root->Destroy();
    game.Frames(2);
}

TEST_F(PhysicsQueries, TheGroundProbeRollsOverEdgesAndUnderRoofs) {
    FlatGround();
    const auto own = Crate({0, 0.5f, 0});
    // The probe's sphere starts overlapping both the roof, whose underside is at 1.2, and the
    // crate that is left out; neither may stop it.
    Box("Roof", {0, 1.3f, 0}, {9, 0.2f, 9});
    const auto probe = [&] {
        CastHit hit;
        GroundProbe::Sweep({0, 1, 0}, -k_Up, 0.5f, 1, LayerMask::All(), own.Get(), hit);
        return hit;
    };
    EXPECT_NEAR(probe().distance, 0.5f, 1e-5f);
    Box("Kerb", {0, 0, 1.3f}, {2, 0.6f, 2});
    // The kerb's edge is at y 0.3, z 0.3. A radius of 0.5 stops the centre 0.4 above and 0.3 in
    // front of it, hence the normal (0, 0.4, -0.3) / 0.5.
    EXPECT_THAT(probe().point, IsNear(Vec3(0, 0.3f, 0.3f), 1e-5f));
    EXPECT_THAT(probe().normal, IsNear(Vec3(0, 0.8f, -0.6f), 1e-5f));
}

} // namespace test
