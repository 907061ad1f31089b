/*
 * Lets a spawner fill a pond with ripples and checks which of them the WaterSurfaceController
 * passes on, in what order and how strong they are.
 */
#include "engine/render/Quality.h"
#include "engine/render/camera/Camera.h"
#include "game/water/WaterSurfaceController.h"
#include "game/water/ripples/RippleSourceController.h"
#include "game/water/ripples/RippleSpawner.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

// Deriving from TestGame lets the tests call Frames and Seconds directly. The pond is looked up in
// the constructor's body because the scene must be loaded first.
struct Ripples : testing::Test, TestGame {
    Ripples() {
        LoadScene(R"([
            {"name": "Eye", "position": [0, 5, -12], "components": {"Camera": {}}},
            {"name": "Buoy", "components": {"RippleSourceController": {"IsLooped": true, "FadeOutWithTime": 0, "Foam": 0.25}}},
            {"name": "Pond", "template": "ground/Water", "scale": [20, 1, 20],
             "components": {"WaterSurfaceController": {"SpecialRipples": ["Buoy"]}}},
            {"name": "Wader", "components": {"RippleSpawner": {"RippleTemplate": "@effects/Ripple",
                "SlowTimeBetweenSpawns": 0, "FastTimeBetweenSpawns": 0}}}])");
        pond = World::FindFirst<WaterSurfaceController>();
    }

    Ref<WaterSurfaceController> pond;
};

TEST_F(Ripples, TheSpecialOnesComeFirstThenTheYoungestThatFitAndAllButTheLoopedEnd) {
    // Both spawn intervals are 0, so each call may leave a ripple. That makes more than the 32
    // that fit.
    for (int i = 0; i < 40; ++i) {
        World::FindFirst<RippleSpawner>()->StaysInWater();
        Frames();
    }
    ASSERT_EQ(pond->ActiveRippleCount(), 32);
    const Vec3 onScreen = Camera::Main()->WorldToViewport({});
    // The buoy lies at the origin. Its y is flipped from the viewport's, and its Foam of 0.25
    // comes third, before the strength.
    EXPECT_EQ(pond->RipplePositionsAndTime()[0], Vec4(onScreen.x, 1 - onScreen.y, 0.25f, 1));
    EXPECT_EQ(pond->RippleSpecs()[0].x, 10000);
    // y is the ripple's age. The special one in front is left out of the ordering.
    EXPECT_TRUE(std::ranges::is_sorted(pond->RippleSpecs().subspan(1), {}, [](const Vec4& it) { return it.y; }));
    EXPECT_LT(pond->RippleSpecs()[1].y, 0.1f);

    Quality::SetLevel(0);
    Frames();
    EXPECT_EQ(pond->ActiveRippleCount(), 8);

    Seconds(1.5f);
    EXPECT_EQ(pond->ActiveRippleCount(), 1);
    EXPECT_LT(pond->RippleSpecs()[0].y, 1); // it has begun anew
    EXPECT_EQ(World::FindAll<RippleSourceController>().size(), 1u);
}

// With a life of 1 the strength is 1 up to a third and then falls evenly: at 0.6 it is (1 - 0.6) /
// (1 - 1/3) = 0.6. Past the end it stays at 0 and doesn't go negative.
TEST(RippleInfo, KeepsItsStrengthForAThirdOfItsLifeAndThenFades) {
    for (const auto& [age, strength] : {std::pair(0.3f, 1.0f), {0.6f, 0.6f}, {1.2f, 0.0f}}) {
        const RippleInfo ripple{.ElapsedTime = age};
        EXPECT_NEAR(RippleInfo::GetPositionAndTime(&ripple).w, strength, 1e-5f);
    }
}

} // namespace
} // namespace test
