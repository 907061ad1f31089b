/*
 * Switches the main camera between its virtual camera and a debug controller, as saved slots ask.
 * The restore key leads through Load to ApplyCameraSlot, which either calls Restore or makes sure
 * by Detach that the right controller is there and hands it the slot. The static s_Controller
 * tells which state holds; while it is set, s_Parent and the local pose keep the way back.
 */
#include "game/devtools/cameras/DebugCamera.h"

#include "engine/render/camera/Camera.h"
#include "engine/render/camera/VirtualCamera.h"
#include "engine/scene/World.h"
#include "game/devtools/cameras/CarFollowCameraController.h"
#include "game/devtools/cameras/FreeCameraController.h"
#include "game/devtools/cameras/RawFollowCameraController.h"
#include "game/truck/PlayerCar.h"
#include "game/truck/camera/CameraZoom.h"

namespace game {

DESCRIBE(DebugCamera) {
    OPERATION(CurrentMode);
    OPERATION(MainCamera);
}

namespace {

Ref<Object> Truck() {
    return PlayerCar::ActiveInstance() ? &PlayerCar::ActiveInstance()->GetObject() : nullptr;
}

void SetRigEnabled(const Object& camera, bool isEnabled) {
    // The camera's own rig comes first, else the first one in the world.
    if (const auto rig = camera.Get<VirtualCamera>() ? camera.Get<VirtualCamera>() : World::FindFirst<VirtualCamera>())
        rig->SetEnabled(isEnabled);
}

} // namespace

DebugCamera::Mode DebugCamera::CurrentMode() {
    return s_Controller ? s_Controller->Mode() : Mode::Normal;
}

Ref<Camera> DebugCamera::MainCamera() {
    return CameraZoom::MainCameraForEffects();
}

Ref<Object> DebugCamera::ResolveFollowTarget() {
    const Ref<CameraZoom> zoom = CameraZoom::ActiveInstance();
    return zoom && zoom->Follow ? zoom->Follow : Truck();
}

// CarFollow prefers the truck itself to what the zoom follows; the other modes take the zoom's
// target first.
Ref<Object> DebugCamera::TargetFor(Mode mode) {
    return mode == Mode::CarFollow && Truck() ? Truck() : ResolveFollowTarget();
}

bool DebugCamera::Detach(Mode mode) {
    if (!MainCamera())
        return false;
    Object& camera = MainCamera()->GetObject();
    // From one debug mode to another only the controller changes. Saving the parent again would
    // overwrite the normal place with the detached one.
    if (s_Controller) {
        s_Controller->DestroyNow();
    } else {
        // The rig is switched off before the camera is taken over, and the parent and local pose
        // are read before SetParent(nullptr) changes them.
        SetRigEnabled(camera, false);
        s_Parent = camera.Parent();
        s_LocalPosition = camera.LocalPosition();
        s_LocalRotation = camera.LocalRotation();
        camera.SetParent(nullptr);
    }
    if (mode == Mode::RawFollow)
        s_Controller = camera.Add<RawFollowCameraController>();
    else if (mode == Mode::CarFollow)
        s_Controller = camera.Add<CarFollowCameraController>();
    else
        s_Controller = camera.Add<FreeCameraController>();
    s_Controller->SetTarget(TargetFor(mode));
    return true;
}

void DebugCamera::Restore() {
    // Taken first, as the controller can't be asked for its object once it is destroyed.
    Object& camera = s_Controller->GetObject();
    s_Controller->DestroyNow();
    // The parent comes before the pose, which is relative to it.
    camera.SetParent(s_Parent);
    camera.SetLocalPose(s_LocalPosition, s_LocalRotation);
    SetRigEnabled(camera, true);
    Log::Info("[CHEAT] Camera: back to the virtual camera");
}

void DebugCamera::UpdateDebugCameraRestore() {
    // 0 stands for no key, and also for blocked input.
    const int slot = DebugCameraSlots::IsInputBlocked() ? 0 : DebugCameraSlots::PollRestoreKey();
    if (slot == 0)
        return;
    if (const auto saved = DebugCameraSlots::Load(slot))
        ApplyCameraSlot(slot, *saved);
    else
        Log::Info("[CHEAT] Camera slot {0} is empty.", slot);
}

void DebugCamera::ApplyCameraSlot(int slot, const DebugCameraSlots::Slot& saved) {
    const Mode mode = saved.SavedMode;
    if (mode == Mode::Normal) {
        if (!s_Controller)
            return Log::Info("[CHEAT] Camera slot {0}: already using the normal camera.", slot);
        Restore();
    } else {
        // Tested before Detach, so that a missing target leaves the camera as it was.
        if ((mode == Mode::RawFollow || mode == Mode::CarFollow) && !TargetFor(mode))
            return Log::Warning("[CHEAT] Camera slot {0}: no follow target for {1}.", slot, mode);
        // In the same mode the controller stays and just gets the new slot.
        if (mode != CurrentMode() && !Detach(mode))
            return;
        s_Controller->ApplySlot(saved);
    }
    Log::Info("[CHEAT] Camera slot {0} restored ({1}).", slot, mode);
}

} // namespace game
