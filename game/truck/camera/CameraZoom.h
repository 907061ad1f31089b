// The follow camera.
#pragma once

#include "game/Game.h"

namespace game {

class CameraZoom : public Component {
public:
    static Ref<CameraZoom> ActiveInstance() { return nullptr; }
    static void ResetUserOffset() {}

    void ResetUserOffsetFromInput() {}
    void ApplyUserOffsetInput(Vec2 input, float deltaTime) {}
    void ApplyUserOffsetDrag(Vec2 pixels) {}

    void SnapDirectionToTarget() {}
    // Moves the follow target by that much, and tells the virtual camera that it was warped.
    void WarpFollowTarget(const Vec3& displacement) {}

    Ref<Object> Follow;
    bool IsLockedByKillzone = false;
};

} // namespace game
