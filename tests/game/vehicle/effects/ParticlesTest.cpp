/*
 * Checks when wheels throw up dust, smoke and chunks, and what the exhaust does with engine load
 * and the rev limiter. The fixture picks out one wheel's particle systems and the Road surface;
 * the tests bring the truck to a certain motion and compare emission rates and start values with
 * the limits of that surface. Exhaust effects are checked through the same EffectManager.
 */
#include "engine/render/MeshRenderer.h"
#include "engine/render/particles/ParticleSystem.h"
#include "engine/scene/Assets.h"
#include "game/vehicle/effects/EffectManager.h"
#include "game/vehicle/ground/SurfacePreset.h"
#include "tests/support/TestTrack.h"

namespace test {
namespace {

struct VehicleParticles : testing::Test {
    TestTrack track;
    EffectManager& effects = *track.vehicle->effectsManager;
    // The order of the fields matters: the references reach into the track, which has to be built
    // before them. Index 2 is the rear left wheel.
    SurfaceParticleSystem& wheel = *effects.surfaceParticleManager.particleSystems.at(2);
    Ref<SurfacePreset> road = Assets::Load<SurfacePreset>("Road");
};

TEST_F(VehicleParticles, DustRisesWithSpeedAndNotInTheAir) {
    track.Seconds(0.5f);
    EXPECT_EQ(wheel.particlePS->ParticleCount(), 0);
    track.AccelerateTo(45);
    EXPECT_FLOAT_EQ(wheel.particlePS->rateOverDistance, road->maxParticleEmissionRateOverDistance);
    EXPECT_GT(wheel.particlePS->ParticleCount(), 3);
    // From 5 m up the truck falls only about 0.3 m in a quarter of a second, so the wheels are
    // still clear of the ground when the rates are read.
    track.truck->SetPosition({0, 5, 0});
    track.Seconds(0.25f);
    EXPECT_EQ(wheel.particlePS->rateOverDistance, 0);
    EXPECT_EQ(wheel.chunkPS->rateOverDistance, 0);
}

TEST_F(VehicleParticles, SmokeNeedsASkid) {
    // The loaded preset itself is changed, and the wheels on the road follow it. With
    // binaryEmission set, the rate is expected at nothing or at the surface's full maximum.
    road->particleType = ParticleType::Smoke;
    effects.surfaceParticleManager.binaryEmission = true;
    // Purely sideways motion does skid, but without speed ahead it must give no smoke. The second
    // push adds 12 m/s ahead and brings the full rate, and 6 s later the skid has died away.
    track.body->SetVelocity({12, 0, 0});
    track.Seconds(0.3f);
    EXPECT_FLOAT_EQ(wheel.particlePS->rateOverTime + wheel.particlePS->rateOverDistance, 0) << "it has no speed ahead";
    track.body->SetVelocity({12, 0, 12});
    track.Seconds(0.3f);
    EXPECT_FLOAT_EQ(wheel.particlePS->rateOverDistance, road->maxParticleEmissionRateOverDistance);
    track.Seconds(6);
    EXPECT_EQ(wheel.particlePS->rateOverTime + wheel.particlePS->rateOverDistance, 0);
}

TEST_F(VehicleParticles, ChunksFlyTheWayTheWheelTurns) {
    track.AccelerateTo(20);
    // The sign of the start speed carries the direction: positive while driving ahead, negative
    // once the held brake has turned into reversing.
    EXPECT_GT(wheel.chunkPS->startSpeed.min, 0);
    track.Controls().brakes = 1;
    ASSERT_TRUE(track.RunUntil([&] { return track.vehicle->SpeedKmh() < -15; }));
    EXPECT_LT(wheel.chunkPS->startSpeed.min, 0);
}

TEST_F(VehicleParticles, TheExhaustSmokesWhileTheEngineRunsAndSootsUnderLoad) {
    const auto smoke = effects.exhaustSmoke.particleSystems.at(0);
    track.Seconds(0.5f);
    EXPECT_EQ(smoke->ParticleCount(), 0);
    track.Engine().FlyingStart();
    track.Seconds(1);
    EXPECT_GT(smoke->ParticleCount(), 3);
    // Taken at idle, as the measure for the loaded engine, whose smoke must be darker by more than
    // 0.1 in red and leave faster.
    const float idleShade = smoke->startColor.max.r, idleSpeed = smoke->startSpeed.max;
    track.AccelerateTo(75);
    EXPECT_LT(smoke->startColor.max.r, idleShade - 0.1f);
    EXPECT_GT(smoke->startSpeed.max, idleSpeed);
}

TEST_F(VehicleParticles, TheRevLimiterFlashesOnceAndNoFlameOutlastsTheVehicle) {
    ExhaustFlash& flash = effects.exhaustFlash;
    int flashes = 0;
    flash.onFlash.Subscribe([&] { ++flashes; });
    // A chance above 1, so that the flash does not depend on luck.
    flash.flashChance = 2;
    flash.VC_Enable(false); // a second time
    // One event has to give one flash. If enabling twice had subscribed twice, the count would be
    // 2.
    track.Engine().onRevLimiter.Raise();
    EXPECT_EQ(flashes, 1);
    EXPECT_TRUE(flash.meshRenderers[0]->IsEnabled());
    track.Seconds(0.1f);
    EXPECT_FALSE(flash.meshRenderers[0]->IsEnabled());

    flash.Flash(false);
    // No frame runs after Flash, so the flame cannot have burnt out by itself; switching the
    // vehicle off has to hide it.
    track.vehicle->SetEnabled(false);
    EXPECT_EQ(flashes, 1);
    EXPECT_FALSE(flash.meshRenderers[0]->IsEnabled());
}

TEST(ExhaustSmoke, StaysOffWithoutItsFirstSystem) {
    // The second entry names a system, but the null in first place is enough to keep the whole
    // effect off, with one message.
    TestTrack track({.changes = R"("components": {"VehicleController":
                                   {"effectsManager": {"exhaustSmoke": {"particleSystems": [null, "./Exhaust"]}}}})"});
    EXPECT_EQ(track.log.Take("exhaust ParticleSystems on the vehicle Pickup is null."), 1);
    EXPECT_FALSE(track.vehicle->effectsManager->exhaustSmoke.IsActive());
}

} // namespace
} // namespace test
