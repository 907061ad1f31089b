// Turns its object about its own y axis, either way, at a random share of a speed.
#pragma once

#include "game/Game.h"

namespace game {

class RandomRotation final : public Component {
    DESCRIBED(RandomRotation)

    float rotationSpeed = 10; // degrees/s

private:
    void OnFirstFrame() override;
    void OnFrame() override;

    Vec3 randomRotationDirection{0};
};

} // namespace game
