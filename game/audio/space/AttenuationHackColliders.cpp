/*
 * Switches between two boxes by the camera's lerp and moves this object to the followed one.
 */
#include "game/audio/space/AttenuationHackColliders.h"

#include "game/truck/camera/CameraZoom.h"

namespace game {

DESCRIBE(AttenuationHackColliders) {
    BASE(Component);
    FIELD(following);
    FIELD(camera);
    FIELD(coliderBack);
    FIELD(coliderFront);
}

void AttenuationHackColliders::OnLateFrame() {
    // No camera counts as looking forward. At exactly 0.5 the front box takes over.
    const bool looksForward = !camera || camera->cameraLerp < 0.5f;
    coliderBack->SetActive(looksForward);
    coliderFront->SetActive(!looksForward);
    if (following)
        GetObject().SetPosition(following->Position());
}

} // namespace game
