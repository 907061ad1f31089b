/*
 * Checks how a truck's body answers to the engine, the quality setting and a new joint. Two tests
 * use the truck of a TestYard, driven through its controls or the global quality level; the third
 * spawns a bare hitch in a TestGame. The shake and the joint limits are looked for only after
 * frames have run, while the lamp must follow the quality level at once.
 */
#include "engine/animation/Animator.h"
#include "engine/physics/Joint.h"
#include "engine/render/lighting/Light.h"
#include "game/foundation/GeneralMediator.h"
#include "tests/support/TestYard.h"

namespace test {
namespace {

TEST(CarAnimator, ShakesThePlayersBodyAloneWhileTheEngineStarts) {
    // The copy stands 30 to the side and gets no controls, so its CarSpeed has to stay 0.
    TestYard yard(R"(, {"name": "Copy", "template": "GarageTruck", "position": [30, 0, 0]})");
    Animator& animator = *yard.car->Get<Animator>();
    const Object& model = *yard.car->GetObject().FindChild("Model");
    // The difference from 0 is signed before abs, so a roll of 359 degrees counts as 1.
    const auto roll = [&] { return std::abs(DeltaAngle(0, model.LocalEuler().z)); };

    yard.TakeControls();
    yard.controls.throttle = 1;
    EXPECT_TRUE(yard.RunUntil([&] { return roll() > 0.5f; }, 1));
    EXPECT_TRUE(yard.RunUntil([&] { return animator.CurrentState() == "Fast"; }, 20));
    EXPECT_EQ(roll(), 0);
    EXPECT_EQ(World::FindObject("Copy")->FindInChildren<Animator>()->Parameter("CarSpeed"), 0);
}

TEST(CarAnimator, TakesTheLampsShadowsAwayAtTheLowestQuality) {
    TestYard yard;
    const Light& lamp = *yard.car->GetObject().FindChild("Lamps/LowBeam")->Get<Light>();
    GeneralMediator::UpdateQualityLevel(0);
    EXPECT_EQ(lamp.shadows, LightShadows::None);
    GeneralMediator::UpdateQualityLevel(2);
    EXPECT_EQ(lamp.shadows, LightShadows::Hard);
}

TEST(TrailerHitch, IsLimitedOnceWhenItsJointAppears) {
    TestGame game;
    const Ref<Object> hitch =
        game.Spawn(R"({"components": {"RigidBody": {}, "OnTrailerConnected": {"LimitAngularZ": false}}})");
    game.Frames(3);
    JointSettings& joint = hitch->Add<Joint>()->settings;
    game.Frames();
    EXPECT_EQ(joint.angularX.low, -30);
    EXPECT_EQ(joint.angularY.motion, JointMotion::Limited);
    EXPECT_EQ(joint.angularZ.motion, JointMotion::Free);
    // A limit changed by hand must outlive the next frame, which it would not if the limits were
    // written every frame.
    joint.angularY.high = 5;
    game.Frames();
    EXPECT_EQ(joint.angularY.high, 5);
}

} // namespace
} // namespace test
