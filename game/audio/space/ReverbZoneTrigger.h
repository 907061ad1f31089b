// Keeps a reverb zone and its echo on while the truck is inside. Two must not overlap: leaving one ends any echo.
#pragma once

#include "game/Game.h"

namespace game {

class ReverbZoneTrigger : public Component {
    DESCRIBED(ReverbZoneTrigger)

    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

    Ref<Object> reverbZone; // with a ReverbZonePositioner
};

} // namespace game
