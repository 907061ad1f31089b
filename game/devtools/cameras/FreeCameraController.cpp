/*
 * Flies the camera with the gamepad while the component is enabled, and gives the pad back when it
 * is disabled. TakePad mutes the gamepad parts of the vehicle and driving actions, so that the
 * same sticks don't also drive. Each frame reads the pad device itself and changes the lens, then
 * turns, then moves, so the move follows the new heading. An open console or a missing pad ends
 * the frame early.
 */
#include "game/devtools/cameras/FreeCameraController.h"

#include "engine/input/Input.h"
#include "game/devtools/cameras/DebugCamera.h"
#include "game/input/InputController.h"
#include "game/truck/PlayerCar.h"
#include "game/vehicle/input/VehicleInputActions.h"

namespace game {

DESCRIBE(FreeCameraController) {
    BASE(DebugCameraController);
    FIELD(MoveSpeed);
    FIELD(FastMultiplier);
    FIELD(RotateSpeed);
}

namespace {

constexpr float k_PitchShare = 0.2f, k_ClimbShare = 0.5f;

void MutePad(const ActionMap& map, bool isMuted) {
    // Works part by part, so the keyboard parts of the same action stay as they are.
    for (const auto& action : map.Actions())
        for (Binding& binding : action->Bindings())
            for (size_t part = 0; part < binding.Parts().size(); ++part)
                if (binding.Parts()[part].path.starts_with("<Gamepad>"))
                    binding.Override(part, isMuted ? std::optional<std::string_view>("") : std::nullopt);
}

} // namespace

void FreeCameraController::TakePad(bool isTaken) {
    PlayerCar::SkillInputSuppressed = isTaken;
    InputController::ForceDetectedDevice(isTaken ? InputController::InputDeviceType::Gamepad
                                                 : InputController::InputDeviceType::None);
    if (const Ref<VehicleInputActions> vehicle = InputController::VehicleInput())
        MutePad(vehicle->VehicleControls, isTaken);
    if (InputController::InputActions())
        MutePad(InputController::DrivingInput(), isTaken);
}

void FreeCameraController::OnFrame() {
    if (DebugCameraSlots::IsInputBlocked())
        return;
    DebugCameraSlots::HandleSpeedMultiplierInput();
    const Ref<InputDevice> pad = Input::Current(DeviceKind::Gamepad);
    if (!pad)
        return;
    const auto read = [&](const char* name) { return pad->Read(*ControlLayout::Find(DeviceKind::Gamepad, name)); };
    // Unscaled time keeps the camera moving at its own pace when the game is slowed or paused.
    const float dt = Clock::UnscaledFrameTime();
    DebugCameraSlots::ApplyFovDelta(GetCamera(), read("leftTrigger").x - read("rightTrigger").x, dt);
    Turn(read("rightStick"), dt);

    const Vec2 stick = read("leftStick");
    const float climb = k_ClimbShare * (read("rightShoulder").x - read("leftShoulder").x);
    const float haste = read("leftStickPress").x > 0 ? FastMultiplier : 1;
    Move({stick.x, climb, stick.y}, MoveSpeed * DebugCameraSlots::SpeedMultiplier * haste * dt);
}

void FreeCameraController::Turn(Vec2 stick, float dt) const {
    if (stick == Vec2(0))
        return;
    Object& camera = GetObject();
    const Quat yaw = FromEuler(0, -stick.x * RotateSpeed * dt, 0);
    const Quat pitch = FromEuler(-stick.y * k_PitchShare * RotateSpeed * dt, 0, 0);
    // Position and rotation take the same yaw, so the camera circles the pivot and keeps looking
    // at it. Without a pivot the arm is zero and the camera turns on the spot. Yaw multiplies from
    // the left, about the world's vertical, and pitch from the right, about the camera's own axis,
    // so that turning adds no roll.
    const Vec3 pivot = TryGetLookAtPivot().value_or(camera.Position());
    camera.SetPose(pivot + yaw * (camera.Position() - pivot), glm::normalize(yaw * camera.Rotation() * pitch));
}

void FreeCameraController::Move(const Vec3& way, float metres) const {
    constexpr Vec3 k_Level(1, 0, 1);
    Object& camera = GetObject();
    // A view straight up or down has next to no level part to normalize, so the camera's up
    // vector, which is level in that case, gives the direction.
    const bool looksStraightDown = LengthSquared(camera.Forward() * k_Level) < 1e-4f;
    const Vec3 forward = Normalized((looksStraightDown ? camera.Up() : camera.Forward()) * k_Level);
    const Vec3 right = Normalized(camera.Right() * k_Level);
    camera.SetPosition(camera.Position() + (right * way.x + k_Up * way.y + forward * way.z) * metres);
}

// Where the view meets the level of the truck.
std::optional<Vec3> FreeCameraController::TryGetLookAtPivot() const {
    const Ref<Object> target = DebugCamera::ResolveFollowTarget();
    const Vec3 from = GetObject().Position(), along = GetObject().Forward();
    if (!target || Near(along.y, 0))
        return std::nullopt;
    // From 10 m above the truck with along.y at -0.5 the distance is 20. With along.y at 0.5 it is
    // -20: the plane lies behind the view, so there is no pivot.
    const float distance = (target->Position().y - from.y) / along.y;
    return distance > 0 ? std::optional(from + along * distance) : std::nullopt;
}

} // namespace game
