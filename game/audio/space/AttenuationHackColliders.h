// Carries two boxes along with the truck. The one on the side that the camera turns away from is active, and turns
// down the sounds with an AttenuationHack that it covers.
#pragma once

#include "game/Game.h"

namespace game {

class CameraZoom;

class AttenuationHackColliders : public Component {
    DESCRIBED(AttenuationHackColliders)

    Ref<Object> following;
    Ref<CameraZoom> camera;
    Ref<Object> coliderBack, coliderFront;

private:
    void OnLateFrame() override;
};

} // namespace game
