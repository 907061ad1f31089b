// Aligns its object with an axis of the world, however its parent is turned. Only until the object has woken.
#pragma once

#include "game/Game.h"

namespace game {

class HangingAligner final : public Component {
    DESCRIBED(HangingAligner)

    enum class TargetWorldAlign { NegativeX, PositiveX, NegativeY, PositiveY, NegativeZ, PositiveZ };

    void Align();

    Vec3 startingRotationXYZ{0}; // on top of that
    TargetWorldAlign targetWorldAlign = TargetWorldAlign::PositiveZ;

private:
    void OnCreate() override { m_IsRunning = true; }

    bool m_IsRunning = false;
};
DESCRIBE_ENUM(HangingAligner::TargetWorldAlign, NegativeX, PositiveX, NegativeY, PositiveY, NegativeZ, PositiveZ)

} // namespace game
