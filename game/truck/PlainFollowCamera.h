// Keeps its object beside the player's vehicle, high and far off, with room ahead in the direction of travel.
#pragma once

#include "game/Game.h"

namespace game {

class PlainFollowCamera final : public Component {
    DESCRIBED(PlainFollowCamera)

    void OnLateFrame() override;

    // From the vehicle, in world axes, while it faces +z; z is mirrored while it faces the other way.
    Vec3 offset{60, 27, -28};
    Vec3 aimOffset{0, 1.5f, 8};
    float turnTime = 1.2f;   // s in which it swings round
    float heightTime = 0.3f; // s by which it lags in height, so that bumps move the truck and not the picture

private:
    std::optional<float> m_Height;
    float m_Facing = 1; // -1..1
    float m_HeightVelocity = 0, m_FacingVelocity = 0;
};

} // namespace game
