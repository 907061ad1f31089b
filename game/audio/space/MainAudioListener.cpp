/*
 * Keeps the listener at a fixed distance to its parent's side and slides it along z between two
 * positions by the camera's lerp.
 */
#include "game/audio/space/MainAudioListener.h"

#include "game/truck/camera/CameraZoom.h"

namespace game {

DESCRIBE(MainAudioListener) {
    BASE(Component);
    FIELD(camera);
    FIELD(forwardsPosition);
    FIELD(backwardsPosition);
    FIELD(distanceFromCar);
    STATE(interpolation);
}

void MainAudioListener::OnCreate() {
    s_ActiveInstance = this;
    GetObject().SetLocalEuler({0, -90, 0});
    Place();
}

void MainAudioListener::OnLateFrame() {
    if (camera)
        interpolation = camera->cameraLerp;
    Place();
}

void MainAudioListener::Place() {
    // With the default positions, an interpolation of 0.5 gives 3.15 m.
    GetObject().SetLocalPosition({distanceFromCar, 0, Lerp(forwardsPosition, backwardsPosition, interpolation)});
}

} // namespace game
