// What a recording holds of one drawn frame or one physics step. The enumerations are bytes of the file.
#pragma once

#include "game/Game.h"

namespace game::Autoplay {

enum class FrameKind : uint8_t { Physics, Input };
enum class InputMapId : uint8_t { None, Gameplay, Packing, Garage, Menu, Dialogue, Popup };
enum class InputDeviceId : uint8_t { None, Gamepad, Keyboard, Mouse, Touch };
enum class FragmentEventType : uint8_t { PackageSpawned, PackageDespawned, SceneEnded };
enum class SceneEndReason : uint8_t { OpenScene, Quit, ToMenu };
DESCRIBE_ENUM(SceneEndReason, OpenScene, Quit, ToMenu)

// What its map doesn't carry is zero.
struct InputFrame {
    bool Bit(int n) const { return Buttons >> n & 1; }

    InputMapId Map = InputMapId::None;
    InputDeviceId Device = InputDeviceId::None;
    float Drive = 0, Steering = 0;
    Vec2 SceneRotation{0}, Navigate{0};
    Vec3 Navigate3D{0}, Rotate3D{0};
    Vec2 CameraLookAround{0}, MenuNav{0};
    uint16_t Buttons = 0; // held, or performed since the last frame
};

struct PackageFrameState {
    static constexpr uint8_t InsideTrunk = 1, RigidbodyAlive = 2; // flags

    uint16_t KeyIndex = 0;
    Vec3 Position{0};
    Quat Rotation{1, 0, 0, 0};
    Vec3 Velocity{0}, AngularVelocity{0};
    int16_t Hp = 0;
    uint8_t Flags = 0;
};

struct ReplayEvent {
    FragmentEventType Type = FragmentEventType::PackageSpawned;
    uint16_t KeyIndex = 0;
    std::string PackageId, Source;
    int32_t CounterId = 0;
    Vec3 Position{0};
    Quat Rotation{1, 0, 0, 0};
    int16_t Hp = 0;
    SceneEndReason EndReason = SceneEndReason::OpenScene;
};

struct ReplayFrame {
    static constexpr size_t k_MostEvents = 255;

    FrameKind Kind = FrameKind::Physics;
    uint32_t Index = 0;
    float Time = 0; // real seconds since the fragment began
    InputFrame Input;
    Vec3 CarPosition{0};
    Quat CarRotation{1, 0, 0, 0};
    Vec3 CarVelocity{0}, CarAngularVelocity{0};
    std::vector<PackageFrameState> Packages;
    std::vector<ReplayEvent> Events;
};

} // namespace game::Autoplay
