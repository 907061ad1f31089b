// What the debug cameras share: twelve saved places, the keys of the lens, and the speed.
#pragma once

#include "engine/core/Files.h"
#include "game/Game.h"

namespace game {

class DebugCameraSlots {
public:
    static constexpr int SlotCount = 12;
    enum class Mode { Free, RawFollow, Normal, CarFollow };

    struct Slot {
        DESCRIBED(Slot)

        Mode SavedMode = Mode::Free;
        Vec3 Position{0};
        Quat Rotation{1, 0, 0, 0};
        Vec3 Offset{0}; // from the target, in world axes
        bool HasOffset = false;
        Vec3 LocalOffset{0}; // in the target's space
        Quat LocalRotation{1, 0, 0, 0};
        bool HasLocal = false;
        float Fov = 0; // or the size of an orthographic camera
        float NearClip = 0;
    };

    static Path Folder();
    static bool Save(int slot, const Camera& camera, Ref<Object> target, Mode mode); // whether the file was written
    static std::optional<Slot> Load(int slot);
    static int PollRestoreKey(); // the first of F1 to F12 that went down in this frame, or 0

    static bool IsInputBlocked(); // while the console is open
    static void ApplyLens(Camera& camera, const Slot& slot);
    static void HandleFovInput(Camera& camera, float dt);
    static void ApplyFovDelta(Camera& camera, float delta, float dt);
    static void HandleSpeedMultiplierInput();
    static void SetSpeedMultiplier(float value);

    static inline PerRun<float> SpeedMultiplier = 1;
};
DESCRIBE_ENUM(DebugCameraSlots::Mode, Free, RawFollow, Normal, CarFollow)

} // namespace game
