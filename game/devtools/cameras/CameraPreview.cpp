/*
 * Copies a camera's pose, field of view and follow offset into fields, and writes them back on
 * request. Both operations need mainCamera to be set, and both reach the offset through
 * FollowOffset.
 */
#include "game/devtools/cameras/CameraPreview.h"

#include "engine/render/camera/Camera.h"
#include "engine/render/camera/VirtualCamera.h"

namespace game {

DESCRIBE(CameraPreview) {
    BASE(Component);
    FIELD(mainCamera);
    FIELD(shaderTexSetterObject);
    FIELD(storedPosition);
    FIELD(storedFollowOffset);
    FIELD(storedRotation);
    FIELD(storedFOV);
    OPERATION(StoreCameraSettings);
    OPERATION(ApplyStoredSettings);
}

void CameraPreview::StoreCameraSettings() {
    storedPosition = mainCamera->GetObject().Position();
    storedRotation = mainCamera->GetObject().Rotation();
    storedFOV = mainCamera->fieldOfView;
    // Without a virtual camera that has a body, the offset stored earlier stays.
    if (const Vec3* offset = FollowOffset())
        storedFollowOffset = *offset;
    Log::Info("Camera settings stored.");
}

void CameraPreview::ApplyStoredSettings() const {
    mainCamera->GetObject().SetPose(storedPosition, storedRotation);
    mainCamera->fieldOfView = storedFOV;
    if (Vec3* offset = FollowOffset())
        *offset = storedFollowOffset;
    if (shaderTexSetterObject) {
        shaderTexSetterObject->SetActive(false);
        shaderTexSetterObject->SetActive(true);
    }
    Log::Info("Stored settings applied to the camera.");
}

// Points into the virtual camera itself, so that one method serves for reading and for writing. It
// is looked up at each call and not kept, as the rig may change in between.
Vec3* CameraPreview::FollowOffset() const {
    const Ref<VirtualCamera> rig = mainCamera->GetObject().FindInChildren<VirtualCamera>();
    return rig && rig->body ? &rig->body->offset : nullptr;
}

} // namespace game
