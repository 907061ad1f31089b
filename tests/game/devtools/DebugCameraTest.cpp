/*
 * Drives the debug cameras by console commands and queued pad or keyboard input, then compares the
 * camera's place relative to the truck. The fixture opens a camera stage before a test and offers
 * helpers that press controls. Slots are saved by command and recalled by function keys, and they
 * are also checked as files on disk.
 */
#include "game/devtools/cameras/DebugCamera.h"
#include "engine/console/Console.h"
#include "engine/console/ConsoleWindow.h"
#include "engine/input/Input.h"
#include "game/vehicle/VehicleController.h"
#include "game/vehicle/input/VehicleInputHandler.h"
#include "tests/game/truck/camera/CameraStage.h"

namespace test {
namespace {

using Mode = DebugCameraSlots::Mode;

struct DebugCameras : CameraStage {
    void SetUp() override { Open(); }
    // Adds a device of the control's kind if there is none yet, so a test can use pad and keyboard
    // without setting them up. The value holds until another is queued.
    void Set(const std::string& path, Vec2 value) {
        const Control& control = ControlLayout::Get(path);
        const auto device =
            Input::Current(control.kind) ? Input::Current(control.kind) : Input::AddDevice({control.kind});
        Input::Queue({device, &control}, value);
    }
    // All keys go down before any comes up, and a single frame sees both, so several keys count as
    // pressed together.
    void Tap(std::initializer_list<std::string> keys) {
        for (const float value : {1.0f, 0.0f})
            for (const std::string& key : keys)
                Set("<Keyboard>/" + key, {value, 0});
        game.Frames();
    }
};

TEST_F(DebugCameras, TheFreeOneFliesByPadAndGivesThatBackToTheTruck) {
    Console::Run("Camera.Free");
    Set("<Gamepad>/rightShoulder", {1, 0});
    Set("<Gamepad>/rightTrigger", {1, 0});
    game.Seconds(1);
    // The camera starts 30 above the truck, so a second of climbing adds 10.
    EXPECT_NEAR(Offset().y, 40, 0.3f);
    EXPECT_EQ(body->Get<VehicleController>()->input->Throttle(), 0);
    Set("<Gamepad>/rightShoulder", {0, 0});
    game.Seconds(2);
    // The trigger is still held. Without the shoulder button it no longer lifts the camera but
    // narrows the view, down to the limit of 5.
    EXPECT_EQ(zoom->mainCamera->fieldOfView, 5);

    // Faster and slower in the same frame cancel out.
    Tap({"equals", "minus"});
    EXPECT_EQ(DebugCameraSlots::SpeedMultiplier, 1);
    for (int press = 0; press < 6; ++press)
        Tap({"numpadMinus"});
    EXPECT_EQ(DebugCameraSlots::SpeedMultiplier, 1.0f / 256);

    Console::Run("Camera.Normal");
    Set("<Gamepad>/rightTrigger", {0.9f, 0});
    game.Frames(3);
    EXPECT_GT(body->Get<VehicleController>()->input->Throttle(), 0.5f);
    EXPECT_THAT(Offset(), IsAt(Vec3(40, 30, -40)));
}

TEST_F(DebugCameras, SlotsBringBackModeAndPlaceAsSeenFromTheTruck) {
    Console::Run("Camera.RawFollow");
    Console::Run("Camera.Save 5");
    Console::Run("Camera.CarFollow");
    Console::Run("Camera.Save 3");
    Console::Run("Camera.Normal");
    Console::Run("Camera.Save 1");
    EXPECT_THAT(*ReadFile(DebugCameraSlots::Folder() / "slot_3.json"),
                testing::StartsWith("{\n    \"SavedMode\": 3,\n    \"Position\": {\"x\":"));

    Move(20, 180);
    // Both slots are asked for in one frame and the later key wins, so the mode is that of slot 3.
    Tap({"f5", "f3"});
    EXPECT_EQ(DebugCamera::CurrentMode(), Mode::CarFollow);
    // The truck has turned by 180 degrees, so the place saved in its own space swaps sides from
    // (40, 30, -40) to (-40, 30, 40).
    EXPECT_LT(Distance(Offset(), Vec3(-40, 30, 40)), 1);
    Tap({"f5"});
    // This mode ignores the truck's turn and keeps the offset along the world's axes.
    EXPECT_THAT(Offset(), IsAt(Vec3(40, 30, -40)));
    Set("<Keyboard>/h", {1, 0});
    game.Seconds(4);
    EXPECT_EQ(zoom->mainCamera->fieldOfView, 120);

    // With the console open the keys belong to typing, so F1 must not recall slot 1 until it is
    // hidden.
    ConsoleWindow::Show();
    Tap({"f1"});
    EXPECT_EQ(DebugCamera::CurrentMode(), Mode::RawFollow);
    ConsoleWindow::Hide();
    Tap({"f1"});
    EXPECT_EQ(DebugCamera::CurrentMode(), Mode::Normal);
    Tap({"f7"});
    EXPECT_EQ(game.log.Take("Camera slot 7 is empty"), 1);
}

TEST_F(DebugCameras, ASlotThatCanNotBeWrittenIsNotReportedAsSaved) {
    // A plain file where the folder should be makes the write fail.
    WriteFile(DebugCameraSlots::Folder(), "");
    Console::Run("Camera.Save 2");
    EXPECT_EQ(game.log.Take("failed to write slot 2"), 1);
    EXPECT_EQ(game.log.Take("saved as"), 0);
}

} // namespace
} // namespace test
