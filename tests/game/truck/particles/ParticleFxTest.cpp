/*
 * Checks particle effects that depend on motion and contact: spray that grows with speed in water,
 * fades after leaving it and then rests, and helpers driven by height, triggers and collisions.
 * The fixture puts a body, a particle system and its controller on one object, so setting the
 * body's velocity and running a frame is enough to change the emission. Entering and leaving are
 * called directly, without real water.
 */
#include "engine/physics/RigidBody.h"
#include "engine/render/particles/ParticleSystem.h"
#include "game/truck/particles/ParticleFxController.h"
#include "game/truck/surface/SurfaceDetector.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

struct ParticleFx : testing::Test {
    // The velocity is set anew before the frame, and gravity is off, so the controller sees
    // exactly this speed.
    void MoveAt(float speed) {
        object->Get<RigidBody>()->SetVelocity({0, 0, speed});
        game.Frames();
    }

    TestGame game;
    Ref<Object> object = game.Spawn(R"({"components": {
        "RigidBody": {"useGravity": false}, "ParticleSystem": {"startSize": [1, 2], "startLifetime": 0.1},
        "ParticleFxController": {"targetRigidbody": ".", "SizeMultiplyOn": true, "SizeMultiply": 3}}})");
    Ref<ParticleFxController> fx = object->Get<ParticleFxController>();
    Ref<ParticleSystem> particles = object->Get<ParticleSystem>();
};

TEST_F(ParticleFx, RateAndSizeFollowTheSpeedInWater) {
    MoveAt(15);
    EXPECT_FALSE(particles->IsPlaying()) << "dry, it is suspended";
    fx->onEnterWater();
    // At 4 nothing is emitted, 9.5 gives half and 20 the full rate of 10. The largest size runs
    // from 2 to three times that: at half share it is 2 + 4 × 0.5 = 4.
    for (const auto& [speed, share] : {std::pair{4.0f, 0.0f}, {9.5f, 0.5f}, {20.0f, 1.0f}}) {
        MoveAt(speed);
        EXPECT_NEAR(particles->rateOverDistance, 10 * share, 0.01);
        EXPECT_NEAR(particles->startSize.max, 2 + 4 * share, 0.01);
    }
    EXPECT_TRUE(particles->IsPlaying());
}

TEST_F(ParticleFx, AfterLeavingTheRateFadesAndThenTheSystemRests) {
    fx->onEnterWater();
    MoveAt(15);
    fx->onExitWater();
    // The size returns to its authored range at once, while the rate fades over the following
    // frames.
    EXPECT_EQ(particles->startSize, FloatRange(1, 2));
    game.Frames(59);
    // Each step keeps 59/60 of the rate; sixty of them leave 10 × (59/60)^60, about 3.65.
    EXPECT_NEAR(particles->rateOverDistance, 10 * std::pow(1 - 1 / 60.0, 60), 0.01);
    game.Seconds(7);
    // After eight seconds in all, the fade alone would still leave about 0.003. The exact zero
    // needs a cut-off, and it lets the system stop.
    EXPECT_EQ(particles->rateOverDistance, 0);
    EXPECT_FALSE(particles->IsPlaying());
}

TEST_F(ParticleFx, OnlyTheDetectorThatReportedLastEndsIt) {
    const auto first = object->Add<SurfaceDetector>(), second = object->Add<SurfaceDetector>();
    // So fast a fade reaches its target within one frame, which makes the exact comparisons below
    // possible.
    fx->lerpSpeed = 1000;
    fx->OnSurfaceEntered(first);
    fx->OnSurfaceEntered(second);
    // The second detector has reported since, so the exit of the first must not end the effect.
    // This happens when surfaces overlap.
    fx->OnSurfaceExited(first);
    MoveAt(20);
    EXPECT_EQ(particles->rateOverDistance, 10);
    fx->OnSurfaceExited(second);
    MoveAt(20);
    EXPECT_EQ(particles->rateOverDistance, 0);
}

TEST(ParticleFxCompanions, FollowHeightTriggersAndCollisions) {
    TestGame game;
    game.LoadScene(R"([
        {"name": "Sprung", "position": [9, -0.08, 0], "components": {"ParticleSystem": {},
         "ParticleLinearInterForPosition": {"targetParticleSystem": ".", "targetObject": "."}}},
        {"name": "Hoop", "position": [0, 3, 0], "components": {"ParticleSystem": {}, "BoxCollider": {"isTrigger": true},
         "ParticleSystemController": {"triggerTag": "Stone", "rodMax": 7}}},
        {"name": "Floor", "components": {"BoxCollider": {}}},
        {"name": "Stone", "tag": "Stone", "position": [0, 3, 0], "components": {"RigidBody": {"mass": 20},
         "BoxCollider": {}, "ParticleSystem": {}, "ParticleCollisionBurst": {"particleSystemToBurst": "."}}}])");
    const auto on = [](const char* name) { return World::FindObject(name)->Get<ParticleSystem>(); };
    // The stone starts inside the hoop's trigger, so a few frames are enough for the contact to
    // switch the hoop's rate to 7.
    game.Frames(6);
    EXPECT_NEAR(on("Sprung")->rateOverDistance, 5, 1e-3);
    EXPECT_EQ(on("Hoop")->rateOverDistance, 7);
    // By now the stone has fallen out of the hoop, which stops its rate, and has hit the floor,
    // which sets off one burst of 30.
    game.Seconds(0.7f);
    EXPECT_EQ(on("Hoop")->rateOverDistance, 0);
    EXPECT_EQ(on("Stone")->ParticleCount(), 30);
}

} // namespace
} // namespace test
