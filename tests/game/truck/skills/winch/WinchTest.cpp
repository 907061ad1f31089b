/*
 * Checks when the winch takes a target, how it pulls the truck, how its cable runs and when it
 * lets go. The scenes are built as text: Tree and Block return entries that are joined to the
 * yard's own list. Holding the primary skill button keeps the pull going, and the results are read
 * from the controller, the truck's body, the target's hook and the cable's spline and mesh.
 */
#include "engine/render/Mesh.h"
#include "engine/render/SplineTube.h"
#include "engine/scene/SplineContainer.h"
#include "game/truck/skills/winch/WinchController.h"
#include "game/truck/skills/winch/WinchTarget.h"
#include "game/vehicle/Brakes.h"
#include "tests/game/truck/skills/SkillYard.h"
#include "tests/support/AllocationCount.h"

namespace test {
namespace {

// The entry starts with a comma because it follows others in a JSON list. The height in at is
// ignored and 0 is written instead.
std::string Tree(const Vec3& at) {
    return Format(R"(, {{"name": "Tree", "template": "land/WinchTarget", "position": [{}, 0, {}]}})", at.x, at.z);
}

std::string Block(const char* layer) {
    return Format(
        R"(, {{"layer": "{}", "position": [0, 0, 10], "components": {{"BoxCollider": {{"size": [3, 4, 1]}}}}}})",
        layer);
}

TEST(Winch, TakesOnlyTargetsThatAreAheadInRangeAndInSight) {
    // The first tree is about 10 units off and 30 degrees to the side. The others fail one
    // condition at a time: 70 degrees to the side at the same distance, too far, too near, and
    // hidden behind a block at z = 10.
    const std::pair<std::string, bool> cases[] = {
        {Tree({5, 0, 8.7f}), true},
        {Tree({9.4f, 0, 3.4f}), false},
        {Tree({0, 0, 22}), false},
        {Tree({0, 0, 2.8f}), false},
        {Tree({0, 0, 15}) + Block("Ground"), false},
    };
    for (const auto& [scene, isTaken] : cases) {
        SkillYard yard(scene);
        yard.FitSkill("SKL_Winch");
        yard.controls.primarySkill = true;
        yard.Seconds(0.1f);
        EXPECT_EQ(yard.Skill<WinchController>().IsPulling(), isTaken) << scene;
    }
}

TEST(Winch, TurnsAndPullsTheTruckToEitherSideAndLetsGoWithTheButton) {
    for (const float side : {-8.0f, 8.0f}) {
        SkillYard yard(Tree({side, 0, 16}));
        yard.FitSkill("SKL_Winch");
        const Object& hook = *World::FindFirst<WinchTarget>()->HitPivot();
        const SplineTube& cable = *World::FindFirst<SplineTube>();
        yard.vehicle->brakes->brakeWhileIdle = false;
        yard.controls.primarySkill = true;
        yard.Seconds(2);
        EXPECT_GT(yard.Body().Position().z, 4);
        // Multiplying by the sign of side makes a turn towards the target positive, so one limit
        // of 8 degrees serves left and right.
        EXPECT_GT(DeltaAngle(0, yard.car->GetObject().Euler().y) * Sign(side), 8);
        EXPECT_EQ(hook.Children().size(), 1u);
        ASSERT_TRUE(cable.mesh);
        EXPECT_TRUE(cable.WorldBounds().Grown(0.1f).Contains(hook.Position()));

        yard.controls.primarySkill = false;
        yard.Frames(3);
        EXPECT_TRUE(hook.Children().empty());
        EXPECT_FALSE(cable.mesh);
        EXPECT_FALSE(yard.Sounds().winchComponent.isActive);
    }
}

TEST(Winch, LaysItsCableOverWhatIsInTheWayAndAllocatesNothingWhileItPulls) {
    SkillYard yard(Tree({0, 0, 18}) + Block("Obstacles"));
    yard.Setting("SKL_Winch").WinchSetup.Drawer_CollisionLayerMask = LayerMask::Of(Layer::Obstacles);
    yard.FitSkill("SKL_Winch");
    yard.car->SetFreezeState(true);
    yard.controls.primarySkill = true;
    yard.Seconds(1);
    const auto knots = World::FindFirst<SplineTube>()->Get<SplineContainer>()->Local().Knots();
    ASSERT_EQ(knots.size(), 5u);
    // The block is 4 high and centred on height 0, so its top is at 2, and the middle one of the
    // five knots has to lie there.
    EXPECT_NEAR(knots[2].y, 2, 0.05f);

    const AllocationCount allocations;
    yard.Seconds(0.5f);
    EXPECT_EQ(allocations.Get(), 0u);
}

TEST(Winch, KeepsATargetThroughATeleportAndDropsOneThatVanishes) {
    SkillYard yard(Tree({0, 0, 15}));
    yard.FitSkill("SKL_Winch");
    yard.Seconds(0.1f);
    yard.car->TeleportTo({1, 0.07f, 0}, Quat(1, 0, 0, 0));
    yard.Seconds(0.1f);
    EXPECT_TRUE(yard.Skill<WinchController>().HasTarget());
    World::FindObject("Tree")->SetActive(false);
    yard.Frames();
    EXPECT_FALSE(yard.Skill<WinchController>().HasTarget());
}

} // namespace
} // namespace test
