/*
 * Checks how ripples are spawned, chosen for the water surface and retired, and how a boat's wave
 * is shown. The spawner makes ripples when StaysInWater is called, and the surface gathers the
 * active ones into its arrays as frames pass. The fixture's pond, looped buoy and wader serve the
 * first two tests; the last two do without it.
 */
#include "engine/physics/RigidBody.h"
#include "engine/render/Quality.h"
#include "engine/render/camera/Camera.h"
#include "engine/render/particles/ParticleSystem.h"
#include "game/water/WaterSurfaceController.h"
#include "game/water/ripples/RippleSourceController.h"
#include "game/water/ripples/RippleSpawner.h"
#include "tests/support/AllocationCount.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

struct Ripples : testing::Test, TestGame {
    Ripples() {
        // The wader has no wait between spawns and a pool of 40, so it can offer more ripples than
        // the surface takes. The buoy is named as a special ripple of the pond.
        LoadScene(R"([
            {"name": "Eye", "position": [0, 5, -12], "components": {"Camera": {}}},
            {"name": "Buoy", "components": {"RippleSourceController": {"IsLooped": true, "FadeOutWithTime": 0, "Foam": 0.25}}},
            {"name": "Pond", "template": "ground/Water", "scale": [20, 1, 20],
             "components": {"WaterSurfaceController": {"SpecialRipples": ["Buoy"]}}},
            {"name": "Wader", "components": {"RippleSpawner": {"RippleTemplate": "@effects/Ripple", "PoolSize": 40,
                "SlowTimeBetweenSpawns": 0, "FastTimeBetweenSpawns": 0}}}])");
        Frames();
        pond = World::FindFirst<WaterSurfaceController>();
    }

    Ref<WaterSurfaceController> pond;
};

TEST_F(Ripples, TheSpecialOnesComeFirstThenTheYoungestThatFitAndAllButTheLoopedEnd) {
    for (int i = 0; i < 40; ++i) {
        World::FindFirst<RippleSpawner>()->StaysInWater();
        Frames();
    }
    // The 32 places hold the buoy and the 31 youngest of the 40 spawned ripples.
    ASSERT_EQ(pond->ActiveRippleCount(), 32);
    const Vec3 onScreen = Camera::Main()->WorldToViewport({});
    // The vertical axis is flipped against the viewport, and the third value is the buoy's foam of
    // 0.25.
    EXPECT_EQ(pond->RipplePositionsAndTime()[0], Vec4(onScreen.x, 1 - onScreen.y, 0.25f, 1));
    EXPECT_EQ(pond->RippleSpecs()[0].x, 10000);
    // The second value is the age, so after the special ripple the order runs from young to old.
    EXPECT_TRUE(std::ranges::is_sorted(pond->RippleSpecs().subspan(1), {}, [](const Vec4& it) { return it.y; }));
    EXPECT_LT(pond->RippleSpecs()[1].y, 0.1f);

    Quality::SetLevel(0);
    Frames();
    EXPECT_EQ(pond->ActiveRippleCount(), 8);

    Seconds(1.5f);
    EXPECT_EQ(pond->ActiveRippleCount(), 1);
    EXPECT_LT(pond->RippleSpecs()[0].y, 1); // it has begun anew
    // Spent ripples must also be switched off, not just left out of the surface's arrays.
    EXPECT_EQ(
        std::ranges::count_if(World::FindAll<RippleSourceController>(), [](const auto& it) { return it->IsEnabled(); }),
        1);
}

TEST_F(Ripples, AreUsedAgainAndAllocateNothing) {
    const Ref<RippleSpawner> wader = World::FindFirst<RippleSpawner>();
    const auto wade = [&] {
        for (int i = 0; i < 100; ++i) {
            wader->GetObject().SetPosition({0.05f * float(i), 0, 0});
            wader->StaysInWater();
            Frames(3);
        }
    };
    // The first round lets the pool and buffers grow to their full size; only the second is
    // counted.
    wade();
    const AllocationCount allocations;
    wade();
    EXPECT_EQ(allocations.Get(), 0u);
    // Without this check, a round in which no ripples appeared would pass as well.
    EXPECT_GT(pond->ActiveRippleCount(), 20);
}

TEST(RippleSpawner, ShowsAWaveInShallowLiquidThatGrowsInStepsAndTurnsRoundInReverse) {
    TestGame game;
    game.LoadScene(
        R"([{"name": "Boat", "children": [{"name": "Wave", "template": "effects/ShallowWave"}], "components": {
        "RigidBody": {}, "RippleSpawner": {"CarRigidbody": ".", "AnimatedRippleEffect": "./Wave",
            "ParticlesToInvert": "./Wave/Spray", "VelocityOverLifetimeZ": 2}}}])");
    game.Frames();
    const Ref<RippleSpawner> spawner = World::FindFirst<RippleSpawner>();
    const Object& wave = *spawner->AnimatedRippleEffect;
    const auto showsAt = [&](float speed, bool isDeep) {
        spawner->CarRigidbody->SetVelocity({0, 0, speed});
        spawner->StaysInWater(isDeep);
        return wave.IsActive();
    };
    EXPECT_FALSE(showsAt(0, false));
    EXPECT_FALSE(showsAt(6, true));
    // The scale goes up with speed, forwards or backwards, and reversing mirrors only its z. The
    // spray keeps its speed of 2 and takes the sign of the boat's.
    for (const auto& [speed, scale] : {std::pair(6.8f, Vec3(2)), {-5.2f, Vec3(2, 2, -2)}, {30.0f, Vec3(3)}}) {
        EXPECT_TRUE(showsAt(speed, false));
        EXPECT_EQ(wave.LocalScale(), scale);
        EXPECT_EQ(spawner->ParticlesToInvert->direction.z, std::copysign(2.0f, speed));
    }
    spawner->ExitedFromWater();
    EXPECT_FALSE(wave.IsActive());
}

TEST(RippleInfo, KeepsItsStrengthForAThirdOfItsLifeAndThenFades) {
    // The values fit a life of 1: at 0.3 the first third is not over, at 0.6 there is (1 - 0.6) /
    // (2/3) = 0.6 left, and past the end the strength stays at zero instead of going negative.
    for (const auto& [age, strength] : {std::pair(0.3f, 1.0f), {0.6f, 0.6f}, {1.2f, 0.0f}}) {
        const RippleInfo ripple{.ElapsedTime = age};
        EXPECT_NEAR(RippleInfo::GetPositionAndTime(&ripple).w, strength, 1e-5f);
    }
}

} // namespace
} // namespace test
