/*
 * Checks the touch controls from the arithmetic of the combined stick up to fingers on the
 * overlay. The first test needs no game and compares computed controls with a table. The
 * TouchOverlay fixture loads a valley and adds an overlay and an obstacle; its tests activate the
 * overlay themselves, put fingers on controls by name and read what arrives at the vehicle's input
 * handler.
 */
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Rectangle.h"
#include "engine/console/Console.h"
#include "engine/input/VirtualPlayer.h"
#include "engine/platform/Screen.h"
#include "engine/render/camera/Camera.h"
#include "game/foundation/GeneralMediator.h"
#include "game/foundation/settings/ControlProfile.h"
#include "game/screens/touch/TouchInputOverlay.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/camera/CameraZoom.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"
#include "tests/support/TestGame.h"

namespace test {
namespace {

TEST(CombinedStick, BrakesNearItsMiddleDrivesWhereItPointsAndReversesWhenThatIsBehind) {
    // The numbers fit a middle zone up to 0.3. At 0.15, half of it, a rolling truck gets half a
    // brake, or half throttle when it rolls backwards. Beyond it the force grows from zero: (0.5 -
    // 0.3) / 0.7 = 0.286.
    const struct {
        float deflection;
        // The third number is an angle in degrees, with full steering from 45 on: -22.5 gives
        // -0.5, and 120 is capped at 1. In reverse it is measured from straight behind, so -157.5
        // is 22.5 off and gives -0.5 again.
        CombinedStick::Truck truck;
        DrivingControls wanted;
    } cases[] = {{0, {0, 0}, {.handbrake = 1}},
                 {0.15f, {5, 2}, {.brakes = 0.5f}},
                 {0.15f, {-5, -1}, {.throttle = 0.5f}},
                 {1, {5, 2}, {.throttle = 1}},
                 {1, {5, 2, -22.5f}, {.throttle = 1, .steering = -0.5f}},
                 {1, {5, 2, 120}, {.throttle = 1, .steering = 1}},
                 {0.5f, {5, 2, 180}, {.brakes = 0.286f}},
                 {1, {-2, -1, 120}, {.brakes = 1, .steering = 1}},
                 {1, {0, -1, -157.5f}, {.brakes = 1, .steering = -0.5f}}};
    for (const auto& [deflection, truck, wanted] : cases) {
        const DrivingControls got = CombinedStick().ControlsFor({0, deflection}, truck);
        // Taking all four controls into one length means that a control which should be idle fails
        // the case too.
        const Vec4 difference(got.throttle - wanted.throttle, got.brakes - wanted.brakes,
                              got.steering - wanted.steering, got.handbrake - wanted.handbrake);
        EXPECT_LT(Length(difference), 0.001f) << deflection << " at " << truck.speed;
    }
}

struct TouchOverlay : testing::Test, TestGame {
    TouchOverlay() : TestGame("AmberValley") {
        Seconds(1.5f);
        root = Spawn(R"({"components": {"Canvas": {}}, "children": [{"name": "Mine", "template": "interface/Touch"},
            {"name": "Obstacle", "components": {"Rectangle": {"anchorMin": [0.5, 0], "anchorMax": [0.5, 0]}}}]})");
        overlay = root->Children()[0];
    }
    // The offset is in canvas units from the control's centre. Calling it again for a finger that
    // is down moves that finger, and the two frames let the input arrive.
    void Put(int finger, std::string_view control, Vec2 offset = {}) {
        const Rect area = overlay->FindChild(control)->Get<Rectangle>()->CanvasRect();
        VirtualPlayer::Touch(finger, Canvas::ToScreen(area.Center() + offset));
        Frames(2);
    }
    static VehicleInputHandler& Controls() { return *PlayerCar::ActiveVehicle()->input; }

    Ref<Object> root, overlay;
};

TEST_F(TouchOverlay, TheOneStickPointsAsTheCameraLooksAndDoesNothingOnceLetGo) {
    overlay->SetActive(true);
    GeneralMediator::UpdateControlProfile(int(Core::ControlProfile::CombinedStick));
    const Object& truck = PlayerCar::ActiveInstance()->GetObject();
    const Object& camera = CameraZoom::MainCameraForEffects()->GetObject();
    // Projects the truck's direction onto a camera axis that is flattened to the ground and
    // brought back to length 1, so the camera's tilt doesn't matter.
    const auto along = [&](const Vec3& axis) { return Dot(truck.Forward(), Normalized(axis * Vec3(1, 0, 1))); };
    const Vec2 ahead(along(camera.Right()), along(camera.Forward()));
    Put(1, "Left/CombinedStick", ahead * 170.0f);
    EXPECT_GT(Controls().Throttle(), 0.9f);
    EXPECT_NEAR(Controls().Steering(), 0, 0.1f);
    // The same direction turned a quarter to the right: (0, 1) becomes (1, 0). 90 degrees is past
    // the angle of full steering.
    Put(1, "Left/CombinedStick", Vec2(ahead.y, -ahead.x) * 170.0f);
    EXPECT_EQ(Controls().Steering(), 1);
    VirtualPlayer::Lift(1);
    Frames(2);
    // Steering enters as its absolute value, so that a turn to the left can't cancel out a pedal.
    EXPECT_EQ(Controls().Throttle() + Controls().Brakes() + std::abs(Controls().Steering()), 0);
}

TEST_F(TouchOverlay, FingersAddToThePadKeepTheirStickAndDoNotHonkIfTheyWereDownBefore) {
    // The finger lands before the overlay is active, so it must not count as a press until it has
    // been lifted and put down again.
    Put(1, "Left/Horn");
    overlay->SetActive(true);
    Frames(2);
    EXPECT_FALSE(Controls().Horn());
    VirtualPlayer::Lift(1);
    Frames();
    Put(1, "Left/Horn");
    EXPECT_TRUE(Controls().Horn());

    VirtualPlayer::SetAxis("Steering", {-0.6f, 0});
    // The pad steers 0.6 to the left, which still outweighs a stick moved only 42 units to the
    // right.
    Put(2, "Left/SteeringStick", {42, 0});
    EXPECT_LT(Controls().Steering(), 0);
    // The finger slides from the stick onto the pedal without lifting. It keeps the stick, now
    // fully to the right, and gives no throttle; fresh fingers are needed for the pedals.
    Put(2, "Right/Pedals/Gas");
    EXPECT_EQ(Controls().Steering(), 1);
    EXPECT_EQ(Controls().Throttle(), 0);
    Put(3, "Right/Pedals/Gas");
    Put(4, "Right/Pedals/Brake");
    EXPECT_EQ(Controls().Throttle(), 1);
    EXPECT_EQ(Controls().Brakes(), 1);
}

TEST_F(TouchOverlay, ClustersGiveUpTheirInsetAndThenTheirSizeToAnObstacle) {
    const Ref<Rectangle> obstacle = root->Children()[1]->Get<Rectangle>();
    const Ref<Rectangle> left = overlay->FindChild("Left")->Get<Rectangle>();
    TouchInputOverlay::RegisterCenterObstacles({&obstacle, 1});
    overlay->SetActive(true);
    // Stick and horn are 546 wide, and 10 stay clear.
    for (const Vec3& row : {Vec3(400, 1, 110), Vec3(708, 1, 50), Vec3(1354, 0.5f, 0), Vec3(1920, 0.1f, 0)}) {
        // A row holds the obstacle's width, then the expected scale and inset. On a canvas 1920
        // wide, 708 leaves 960 - 354 = 606 on the left; less 10 and 546, an inset of 50 remains.
        // At 1354 only 273 is left, so the inset is 0 and the scale 273 / 546 = 0.5. The scale
        // doesn't fall below 0.1.
        obstacle->sizeDelta = {row[0], 600};
        Frames();
        EXPECT_NEAR(left->GetObject().LocalScale().x, row[1], 0.01f) << row[0];
        EXPECT_NEAR(left->anchoredPosition.x, row[2], 0.5f) << row[0];
    }
    // The value set by hand serves as a mark that a new layout would overwrite; widening the
    // obstacle by 0.8 must leave it alone.
    left->anchoredPosition.y = 0;
    obstacle->sizeDelta.x += 0.8f;
    Frames();
    EXPECT_EQ(left->anchoredPosition.y, 0) << "too small a change to lay out anew";
}

} // namespace
} // namespace test
