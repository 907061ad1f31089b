/*
 * Draws one signed factor on the first frame and keeps it, so the turning is steady: 0.5 at a
 * speed of 10 gives 5 degrees a second.
 */
#include "game/world/props/animated/RandomRotation.h"

#include "engine/core/Random.h"

namespace game {

DESCRIBE(RandomRotation) {
    BASE(Component);
    FIELD(rotationSpeed);
    STATE(randomRotationDirection);
}

void RandomRotation::OnFirstFrame() {
    randomRotationDirection = {0, Random::Range(-1.0f, 1.0f), 0};
}

void RandomRotation::OnFrame() {
    const Quat turn = FromEuler(randomRotationDirection * rotationSpeed * Clock::FrameTime());
    // Normalizing keeps rounding errors from building up.
    GetObject().SetLocalRotation(glm::normalize(GetObject().LocalRotation() * turn));
}

} // namespace game
