// The base of what moves the main camera in place of the game.
#pragma once

#include "game/devtools/cameras/DebugCameraSlots.h"

namespace game {

class DebugCameraController : public Component {
    DESCRIBED(DebugCameraController)

    virtual DebugCameraSlots::Mode Mode() const = 0;
    virtual void SetTarget(Ref<Object> target) {} // keeps the camera where it is, as seen from there
    void ApplySlot(const DebugCameraSlots::Slot& slot);

protected:
    // The camera has the slot's world pose when this is called.
    virtual void FollowFrom(const DebugCameraSlots::Slot& slot) {}
    Camera& GetCamera() const;
};

} // namespace game
