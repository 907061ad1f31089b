/*
 * Plays a lid open to 90 degrees, records the extremes of its swing, then snaps it shut.
 */
#include "game/world/props/TargetValueAnimator.h"
#include "tests/support/TestGame.h"

using namespace test;

TEST(Hinge, OvershootsBouncesAndRestsOnItsTarget) {
    TestGame game;
    const Ref<Object> lid =
        game.Spawn(R"({"components": {"TargetValueAnimator": {"TargetRotationOpen": [0, 90, 0]}}})");
    TargetValueAnimator& hinge = *lid->Get<TargetValueAnimator>();
    hinge.PlayOpen();
    float furthest = 0, nearestAfter = 90;
    EXPECT_TRUE(game.RunUntil([&] {
        furthest = std::max(furthest, lid->LocalEuler().y);
        // Held at 90 until the lid passes its target, so the way up doesn't count as the bounce
        // back.
        nearestAfter = furthest > 90 ? std::min(nearestAfter, lid->LocalEuler().y) : 90;
        return !hinge.IsPlaying();
    }));
    EXPECT_NEAR(furthest, 95, 0.1f);
    EXPECT_NEAR(nearestAfter, 88, 0.1f);
    EXPECT_NEAR(lid->LocalEuler().y, 90, 0.001f);

    // With both flags set, closing wins.
    hinge.Open = hinge.Close = true;
    hinge.SnapToTarget();
    EXPECT_NEAR(lid->LocalEuler().y, 0, 0.001f);
}
