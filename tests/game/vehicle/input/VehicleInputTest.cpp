/*
 * Checks the way from devices and on-screen buttons to the values a vehicle drives by. A
 * VirtualPlayer or queued events move the controls, the provider reads them, and the
 * VehicleInputHandler adds up its providers, limits the sum and lets listeners change it when
 * frames run. SkillPointerInput is checked alone, through its static calls.
 */
#include "game/truck/skills/SkillPointerInput.h"
#include "game/vehicle/input/InputSystemVehicleInputProvider.h"
#include "tests/support/TestHub.h"
#include "tests/support/TestTrack.h"

namespace test {
namespace {

// Deriving from TestTrack lets the tests call Frames, Seconds or Engine directly. The handler
// takes values from the providers only with autoSetInput on, so the constructor sets it.
struct VehicleInputTest : testing::Test, TestTrack {
    VehicleInputTest() {
        Object::Create("Player")->Add<InputSystemVehicleInputProvider>();
        input.autoSetInput = true;
    }

    VehicleInputHandler& input = *vehicle->input;
};

TEST_F(VehicleInputTest, SourcesAddUpWithinTheLimitsAndListenersHaveTheLastWord) {
    struct Helper : VehicleInputProviderBase {
        float Throttle() const override { return 0.7f; }
        float Steering() const override { return 1; }
    };
    Object::Create("Helper")->Add<Helper>();
    VirtualPlayer::SetAxis("Throttle", {0.7f, 0});
    VirtualPlayer::SetAxis("Steering", {-1, 0}, DeviceKind::Keyboard);
    Frames();
    // 0.7 from each source makes 1.4, which is cut to 1. For steering, -1 from the keys and 1 from
    // the helper cancel out.
    EXPECT_EQ(input.Throttle(), 1);
    EXPECT_EQ(input.Steering(), 0);

    // Runs after the sources were added up, so its -0.4 replaces the full throttle and comes out
    // as 0.4 of braking.
    input.inputModifyCallback.Subscribe([&] { input.SetVertical(-0.4f); });
    Frames();
    EXPECT_EQ(input.InputSwappedThrottle(), 0);
    EXPECT_EQ(input.InputSwappedBrakes(), 0.4f);

    input.autoSetInput = false;
    // With autoSetInput off a value set by hand stays, cut from 3 to 1. The listener above is
    // still subscribed but no longer overrides it.
    input.SetVertical(3);
    Frames();
    EXPECT_EQ(input.InputSwappedThrottle(), 1);
}

TEST_F(VehicleInputTest, RequestsStaySetAndHeldStatesEndWithTheButtonOrTheInput) {
    VirtualPlayer::Press("TrailerAttachDetach"); // the same button as the third skill
    VirtualPlayer::Press("Horn", 5);
    Frames();
    EXPECT_TRUE(input.TertiarySkill());
    Seconds(0.5f);
    EXPECT_FALSE(input.TertiarySkill());
    // The trailer request outlives the button because nothing has used it up. The horn follows its
    // button, pressed for 5 s, and ends early when the input is disabled.
    EXPECT_TRUE(input.TrailerAttachDetach() && input.Horn());
    InputSystemVehicleInputProvider::SetInputEnabled(false);
    Frames();
    EXPECT_FALSE(input.Horn());
}

TEST_F(VehicleInputTest, ATapThatBeginsAndEndsBetweenTwoFramesIsHeardOnceUnlessItEndsTheDriving) {
    // Queues both presses and both releases before a frame runs, so neither key is down any more
    // when the handler looks. The result counts the frames in which horn and skill were heard: (1,
    // 1) is once each.
    const auto framesHeard = [&] {
        const Ref<InputDevice> keys = VirtualPlayer::Device(DeviceKind::Keyboard);
        for (const float value : {1, 0})
            for (const char* path : {"<Keyboard>/h", "<Keyboard>/i"})
                Input::Queue({keys, &ControlLayout::Get(path)}, {value, 0});
        Vec2i heard(0);
        for (int frame = 0; frame < 5; ++frame) {
            Frames();
            heard += Vec2i(input.Horn(), input.PrimarySkill());
        }
        return heard;
    };
    EXPECT_EQ(framesHeard(), Vec2i(1, 1));

    auto& skill = InputSystemVehicleInputProvider::SharedActions()->VehicleControls.PrimarySkill;
    // Disabling the input from inside the skill's own event must also silence the horn, though its
    // key was pressed first in the queue.
    skill.performed.Subscribe([](InputAction&) { InputSystemVehicleInputProvider::SetInputEnabled(false); });
    EXPECT_EQ(framesHeard(), Vec2i(0, 0));
}

TEST_F(VehicleInputTest, TheBrakeKeyDrivesBackwardsFromAStandstill) {
    Engine().FlyingStart();
    VirtualPlayer::Press("Brakes", 10, DeviceKind::Keyboard);
    EXPECT_TRUE(RunUntil([&] { return body->Velocity().z < -2; }));
    // At a standstill throttle and brakes trade places, which is how the brake key comes to drive
    // the truck.
    EXPECT_TRUE(input.IsInputSwapped());
}

TEST_F(VehicleInputTest, ThePointerCanStandInForPedalsAndWheel) {
    World::FindFirst<InputSystemVehicleInputProvider>()->mouseInput = true;
    Input::Queue({VirtualPlayer::Device(DeviceKind::Mouse), &ControlLayout::Get("<Mouse>/position")}, {480, 90});
    Frames();
    // If each axis runs from -1 to 1 over the screen, three quarters across is 0.5 and a quarter
    // of the way up is -0.5.
    EXPECT_EQ(Vec2(input.Steering(), input.Vertical()), Vec2(0.5f, -0.5f));
}

TEST(SkillPointerInput, AButtonIsHeldUntilAllItsSourcesLetGoAndLightsToggleOnce) {
    TestGame game;
    // Only the addresses matter, as they tell the sources apart. The equal values show that these
    // are not compared.
    const int thumb = 0, finger = 0;
    SkillPointerInput::SetPressed(SkillSlot::Primary, &thumb, true);
    SkillPointerInput::SetPressed(SkillSlot::Primary, &finger, true);
    SkillPointerInput::SetPressed(SkillSlot::Primary, &thumb, false);
    EXPECT_TRUE(SkillPointerInput::IsPressed(SkillSlot::Primary));
    EXPECT_FALSE(SkillPointerInput::IsPressed(SkillSlot::Secondary) || SkillPointerInput::IsHornPressed());
    for (const bool isDown : {true, false})
        SkillPointerInput::SetHornPressed(&thumb, isDown);
    EXPECT_TRUE(SkillPointerInput::IsHornPressed()); // a tap counts, also when it was over before anybody asked
    EXPECT_FALSE(SkillPointerInput::IsHornPressed());

    SkillPointerInput::RequestLightsToggle();
    // Requests are not counted: two before the first look still give a single toggle.
    SkillPointerInput::RequestLightsToggle();
    EXPECT_TRUE(SkillPointerInput::ConsumeLightsToggle());
    EXPECT_FALSE(SkillPointerInput::ConsumeLightsToggle());
}

} // namespace
} // namespace test
