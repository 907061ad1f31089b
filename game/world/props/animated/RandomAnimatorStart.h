// Holds an animator back for a random while, so that things of a kind don't move in step.
#pragma once

#include "game/Game.h"

namespace engine {
class Animator;
} // namespace engine

namespace game {

class RandomAnimatorStart final : public Component {
    DESCRIBED(RandomAnimatorStart)

    Ref<Animator> animator;
    float delay = 2; // at most

private:
    void OnFirstFrame() override;

    Routine StartLater();
};

} // namespace game
