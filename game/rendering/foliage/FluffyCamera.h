// Before the camera on its object draws, hands all shaders the view of another camera, which it stands in for.
#pragma once

#include "game/Game.h"

namespace game {

class FluffyCamera final : public Component {
    DESCRIBED(FluffyCamera)

    void OnBeforeCameraRenders(Camera&) override;

    Ref<Camera> TargetCamera;
};

} // namespace game
