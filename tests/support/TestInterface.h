// The truck on a wide plane under the road camera and a valley's whole interface, once the cover has cleared.
#pragma once

#include "engine/canvas/Text.h"
#include "engine/console/Console.h"
#include "engine/input/Input.h"
#include "engine/input/VirtualPlayer.h"
#include "game/foundation/TimeFreeze.h"
#include "game/input/InputController.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/PlayerSetup.h"
#include "game/ui/UIManager.h"
#include "tests/support/TestGame.h"

namespace test {

class TestInterface : public TestGame {
public:
    explicit TestInterface(Profile profile = Profile::Desktop) : TestGame({}, profile) { Reload(); }

    void Reload() {
        LoadScene(
            R"([{"template": "interface/Valley"}, {"name": "Truck", "template": "Truck", "position": [0, 0.07, 0]},
            {"name": "Ground", "components": {"BoxCollider": {"center": [0, -1, 0], "size": [2000, 2, 2000]}}},
            {"name": "World", "components": {"CommonObjectReferences": {}}},
            {"name": "CameraRig", "template": "RoadCamera", "children": [
                {"name": "Follow", "components": {"PositionConstraint": {"source": "Truck/TruckBody"}}},
                {"name": "LookAt", "components": {"PositionConstraint": {"source": "Truck/TruckBody"}}},
                {"name": "CarFollow", "components": {"PositionConstraint": {"source": "Truck/TruckBody"}}},
                {"name": "Camera", "components": {
                    "CameraZoom": {"targetRigidbody": "Truck/TruckBody", "DirectionObject": "Truck/TruckBody"}}}]}])");
        Frames(2);
        RunUntil([] { return !InputController::IsFadeInProgress; });
        Frames(50);
    }

    // As in a drive file; afterwards there is time for a window to close.
    void Do(std::string_view command, float seconds = 0.3f) {
        Console::Run(command);
        Seconds(seconds);
    }
    // Moves one control of the pad or the keyboard, and leaves it there.
    void Move(std::string_view path, float value) {
        const Control& control = ControlLayout::Get(path);
        Input::Queue({VirtualPlayer::Device(control.kind), &control}, {value, 0});
        Frames(3);
    }
    void Tap(std::string_view path) {
        Move(path, 1);
        Move(path, 0);
    }

    // Below the interface's root.
    static Object& At(std::string_view path) { return *UIManager::Instance()->GetObject().FindChild(path); }
    static const std::string& TextAt(std::string_view path) { return At(path).Get<Text>()->text; }
    static bool CanDrive() { return InputController::IsDrivingInputActive() && !Core::TimeFreeze::IsFrozen(); }
};

inline constexpr std::string_view k_South = "<Gamepad>/buttonSouth", k_East = "<Gamepad>/buttonEast",
                                  k_North = "<Gamepad>/buttonNorth", k_West = "<Gamepad>/buttonWest";

} // namespace test
