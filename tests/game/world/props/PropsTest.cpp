/*
 * Checks small scene components by spawning objects from JSON, letting game time run where they
 * need it, and comparing positions, blends, texts or joints with worked-out values. Each test
 * builds its own game, so no state passes between them; the sinking animation graph is the one
 * definition they share.
 */
#include "engine/animation/Animator.h"
#include "engine/canvas/Text.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Joint.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/particles/ParticleSystem.h"
#include "game/world/props/SignUnitText.h"
#include "game/world/props/VectorProvider.h"
#include "game/world/props/animated/AnimatorTrigger.h"
#include "game/world/props/authoring/HangingAligner.h"
#include "game/world/props/authoring/WorldObjectRotator.h"
#include "tests/support/TestYard.h"

namespace test {
namespace {

// Blend runs the Deck from 0 down to -1, so a Blend of 0.6 puts it at -0.6.
constexpr std::string_view k_Sinking = R"({"Sinking": {"type": "AnimationGraph", "parameters": {"Blend": "Float"},
    "layers": [{"states": [{"name": "Only", "length": 2, "follows": "Blend",
        "tracks": [{"object": "Deck", "field": "position.y", "keys": [[0, 0], [2, -1]]}]}]}]}})";

TEST(Props, AStructureKeepsItsDamageBetweenLoadsAndItsWreckageComesToRest) {
    TestGame game;
    game.AddAssets(k_Sinking);
    const Ref<Object> bridge =
        game.Spawn(R"({"components": {"BoxCollider": {"isTrigger": true}, "Animator": {"graph": "Sinking"},
        "AnimatorTrigger": {"AnimatorToControl": ".", "EnableWhenReachingOne": "Wreck", "RemoveRigidsDelay": 1}},
        "children": [{"name": "Deck"}, {"name": "Wreck", "active": false, "components": {"RigidBody": {}, "BoxCollider": {}}}]})");
    const Ref<Object> wreck = bridge->FindChild("Wreck");
    // A weight overlaps the trigger at the origin for 0.6 seconds and is then taken away, which
    // raises Blend by about 0.6.
    const auto load = [&] {
        const Ref<Object> weight =
            game.Spawn(R"({"components": {"RigidBody": {"useGravity": false}, "BoxCollider": {}}})");
        game.Seconds(0.6f);
        weight->Destroy();
    };
    load();
    // Two seconds without a weight must not lower Blend again.
    game.Seconds(2);
    EXPECT_NEAR(bridge->Get<Animator>()->Parameter("Blend"), 0.6f, 0.06f);
    EXPECT_NEAR(bridge->FindChild("Deck")->Position().y, -0.6f, 0.08f);
    EXPECT_FALSE(wreck->IsActive());

    // The second load would take Blend to 1.2. Reaching 1 turns on the wreck and switches off the
    // bridge's trigger collider.
    load();
    EXPECT_TRUE(wreck->IsActive() && wreck->Get<RigidBody>());
    EXPECT_FALSE(bridge->Get<Collider>()->IsEnabled());
    game.Seconds(1);
    EXPECT_FALSE(wreck->Get<RigidBody>() || wreck->Get<Collider>()->IsEnabled());
}

TEST(Props, BlendsFollowSpeedAndNearness) {
    TestGame game;
    game.AddAssets(k_Sinking);
    const Ref<Object> root = game.Spawn(R"({"children": [
        {"name": "Body", "position": [0, 0, 1.5], "components": {"RigidBody": {"useGravity": false}}},
        {"name": "Near", "children": [{"name": "Deck"}], "components": {"Animator": {"graph": "Sinking"},
            "BlendingDistance": {"animator": ".", "targetRigidbody": "Body", "blendDelay": 5}}},
        {"name": "Fast", "children": [{"name": "Deck"}], "components": {"Animator": {"graph": "Sinking"},
            "AnimationBlender": {"targetAnimators": [null, "."], "targetRigidbody": "Body", "minSpeed": 6, "maxSpeed": 14}}}]})");
    const auto blend = [&](const char* name) { return root->FindChild(name)->Get<Animator>()->Parameter("Blend"); };
    game.Seconds(2);
    EXPECT_NEAR(blend("Near"), 0.75f, 0.01f);
    EXPECT_EQ(blend("Fast"), 0);
    root->FindChild("Body")->Get<RigidBody>()->SetVelocity({0, 0, 8});
    game.Seconds(2);
    // After two seconds at speed 8 the body has gone from 1.5 to 17.5 away, and the nearness blend
    // is back at 0.
    EXPECT_NEAR(root->FindChild("Near/Deck")->Position().y, 0, 0.01f);
    // Speed 8 between 6 and 14 gives (8 - 6) / (14 - 6) = 0.25.
    EXPECT_FLOAT_EQ(blend("Fast"), 0.25f);
}

TEST(Props, ADisturbedSlabSlipsHoldsAndFalls) {
    TestGame game;
    const Ref<Object> slab = game.Spawn(R"({"components": {"RigidBody": {}, "BoxCollider": {},
        "GravitySlideController": {"firstParticles": "Grit"}},
        "children": [{"name": "Grit", "components": {"ParticleSystem": {"rateOverTime": 9}}}]})");
    const ParticleSystem& grit = *slab->FindChild("Grit")->Get<ParticleSystem>();
    game.Seconds(1);
    EXPECT_EQ(slab->Position().y, 0);
    EXPECT_FALSE(grit.IsPlaying());

    // The slab ignores gravity until something moves it. This nudge sets off a slip of about 0.05
    // more, a pause and then the fall.
    slab->SetPosition({0, -0.1f, 0});
    game.Seconds(0.7f);
    const float held = slab->Position().y;
    EXPECT_NEAR(held, -0.15f, 0.015f);
    // A rate of 9 would give about six particles in 0.7 seconds, so a count over 100 needs more
    // than the emitter's own setting.
    EXPECT_GT(grit.ParticleCount(), 100);
    game.Seconds(1.7f);
    EXPECT_EQ(slab->Position().y, held);
    game.Seconds(4);
    EXPECT_NEAR(slab->Get<RigidBody>()->Velocity().y, -20, 0.01f);
}

TEST(Props, ASignShowsKilometresAndLeavesOtherTextsAlone) {
    // A comma counts as a decimal point, and a number without a unit as metres, so 70 becomes
    // 0.07. Text that doesn't parse, has another unit or belongs to another kind of sign stays as
    // written.
    const struct {
        std::string kind, written, shown;
    } cases[] = {
        {"Distance", "12,5 km", "12.50"},   {"Distance", " 500M ", "0.50"}, {"Distance", "2 KM", "2.00"},
        {"Distance", "70", "0.07"},         {"Distance", "5. km", "5. km"}, {"Distance", "1.2.3", "1.2.3"},
        {"Distance", "3 miles", "3 miles"}, {"Distance", "km", "km"},       {"SpeedLimit", "50 km/h", "50 km/h"}};
    TestGame game;
    for (const auto& [kind, written, shown] : cases) {
        const Ref<Object> sign = game.Spawn(R"({"components": {"Text": {"text": ")" + written +
                                            R"("}, "SignUnitText": {"m_Kind": ")" + kind + R"("}}})");
        // Switching the sign off and on must not convert its own output: 12.50 read as metres
        // would come out as 0.01.
        sign->SetActive(false);
        sign->SetActive(true);
        EXPECT_EQ(sign->Get<Text>()->text, shown);
        sign->Get<SignUnitText>()->RestoreOriginalText();
        EXPECT_EQ(sign->Get<Text>()->text, written);
    }
}

TEST(Props, RandomPointsLieInTheVolumeAndApart) {
    TestGame game;
    const Ref<Object> pond = game.Spawn(R"({"position": [9, 0, 0], "components": {"BoxCollider": {"size": [4, 1, 4]},
        "VectorProvider": {"NumberOfTrackedCollisions": 1, "NumberOfRetries": 200, "MinCollisionDistance": 4}}})");
    Vec3 last(99);
    for (int i = 0; i < 50; ++i) {
        const Vec3 point = pond->Get<VectorProvider>()->GetVector();
        EXPECT_TRUE(pond->Get<Collider>()->WorldBounds().Contains(point));
        // exchange returns the previous point while storing the new one. The gap asked for is 2,
        // the square root of the configured 4.
        EXPECT_GT(Distance(point, std::exchange(last, point)), 2);
    }
}

TEST(Props, JointsFindTheirHold) {
    TestYard yard;
    const Ref<Object> hung =
        yard.Spawn(R"({"position": [20, 5, 0], "components": {"RigidBody": {}, "SphereCollider": {},
        "Joint": {"settings": {"x": {"motion": "Locked"}, "y": {"motion": "Locked"}, "z": {"motion": "Locked"}}},
        "JointInitializer": {"ConnectedAnchorOffset": [0, 1, 0]}},
        "children": [{"name": "Link", "components": {"RigidBody": {}, "Joint": {},
            "RigidbodyFinder": {"Joint": ".", "GetRigidbodyFromCar": true}}}]})");
    const Ref<Object> towed = yard.Spawn(R"({"components": {"RigidBody": {}, "Joint": {},
        "RigidbodyFinder": {"Joint": ".", "GetRigidbodyFromCar": true}}})");
    // The finder prefers the body of the parent, as Link shows; towed has no parent and gets the
    // car's.
    EXPECT_EQ(hung->FindChild("Link")->Get<Joint>()->ConnectedBody(), hung->Get<RigidBody>());
    EXPECT_EQ(towed->Get<Joint>()->ConnectedBody(), yard.car->Get<RigidBody>());
    yard.Seconds(1);
    // The anchor sits 1 above the spawn height of 5, and the locked axes pull the body up to it.
    EXPECT_LT(Distance(hung->Position(), Vec3(20, 6, 0)), 0.05f);
}

TEST(Props, ABodyKeepsToItsLimitAndItsLine) {
    TestGame game;
    const Ref<RigidBody> body = game.Spawn(R"({"components": {"RigidBody": {"useGravity": false},
        "RigidbodySpeedLimit": {}, "ControlConstraint": {"FrozenZ": 2}}})")
                                    ->Get<RigidBody>();
    // The speed of 50 is cut to 10 with its direction kept, which gives 6 and 8. The position
    // still stays at y 0 and z 2, so the body moves along x alone, by about 6 in a second.
    body->SetVelocity({30, 40, 0});
    game.Seconds(1);
    EXPECT_LT(Distance(body->Velocity(), Vec3(6, 8, 0)), 1e-3f);
    EXPECT_LT(Distance(body->GetObject().Position(), Vec3(6, 0, 2)), 0.3f);
}

TEST(Props, AColliderIsTakenOverFromATwin) {
    TestGame game;
    const Ref<Object> own = game.Spawn(R"({"components": {"BoxCollider": {"enabled": false},
        "AuxToggleColliders": {"dependentObject": "Twin"}}, "children": [{"name": "Twin", "components": {"BoxCollider": {}}}]})");
    game.Frames(2);
    EXPECT_TRUE(own->Get<Collider>()->IsEnabled());
    EXPECT_FALSE(own->FindChild("Twin")->Get<Collider>()->IsEnabled());
}

TEST(Props, AuthoringAidsTurnObjectsToTheWorldsAxes) {
    TestGame game;
    // The parent is turned by 25 degrees, so a rotation worked out in local axes would miss the
    // world's X axis.
    const Ref<Object> object = game.Spawn(R"({"rotation": [0, 25, 0], "children": [{"name": "Thing", "active": false,
        "components": {"WorldObjectRotator": {"DirectionToFace": "NegativeX"},
                       "HangingAligner": {"targetWorldAlign": "NegativeY"}}}]})")
                                   ->FindChild("Thing");
    object->Get<HangingAligner>()->Align();
    EXPECT_LT(Distance(object->Forward(), -k_Up), 1e-3f);

    object->SetLocalEuler(Vec3(0));
    object->SetActive(true);
    object->Get<WorldObjectRotator>()->ApplyRotation();
    // This Align follows ApplyRotation and must not turn the object downwards again.
    object->Get<HangingAligner>()->Align();
    EXPECT_LT(Distance(object->Forward(), -k_Right), 1e-3f);
}

} // namespace
} // namespace test
