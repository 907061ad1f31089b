// Keeps one setting of a camera, to compare another with.
#pragma once

#include "game/Game.h"

namespace game {

class CameraPreview final : public Component {
    DESCRIBED(CameraPreview)

    void StoreCameraSettings();
    void ApplyStoredSettings() const;

    Ref<Camera> mainCamera;
    Ref<Object> shaderTexSetterObject; // switched off and on again, so that it sets its globals anew
    Vec3 storedPosition{0}, storedFollowOffset{0};
    Quat storedRotation{1, 0, 0, 0};
    float storedFOV = 60;

private:
    Vec3* FollowOffset() const; // of the virtual camera, if there is one
};

} // namespace game
