// Turns its object about its own y axis until it faces a direction of the world, as far as its tilt allows.
#pragma once

#include "game/Game.h"

namespace game {

class WorldObjectRotator final : public Component {
    DESCRIBED(WorldObjectRotator)

    enum class Direction { PositiveX, NegativeX, PositiveZ, NegativeZ };

    void ApplyRotation();

    Direction DirectionToFace = Direction::PositiveX;
};
DESCRIBE_ENUM(WorldObjectRotator::Direction, PositiveX, NegativeX, PositiveZ, NegativeZ)

} // namespace game
