// Takes the main camera from the game for filming, hands it to a controller, and gives it back.
#pragma once

#include "game/devtools/cameras/DebugCameraSlots.h"

namespace game {

class DebugCameraController;

class DebugCamera {
    DESCRIBED(DebugCamera)
    using Mode = DebugCameraSlots::Mode;

    static Mode CurrentMode();
    static Ref<Camera> MainCamera();
    static Ref<Object> ResolveFollowTarget();
    static Ref<Object> TargetFor(Mode mode);

    static bool Detach(Mode mode); // false without a camera
    static void Restore();
    static void UpdateDebugCameraRestore(); // every frame: the keys of the slots

private:
    static void ApplyCameraSlot(int slot, const DebugCameraSlots::Slot& saved);

    static inline Ref<DebugCameraController> s_Controller; // goes with its scene
    static inline Ref<Object> s_Parent;
    static inline PerRun<Vec3> s_LocalPosition{Vec3(0)};
    static inline PerRun<Quat> s_LocalRotation{Quat(1, 0, 0, 0)};
};

} // namespace game
