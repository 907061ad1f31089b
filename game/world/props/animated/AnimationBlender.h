// Gives animators the speed of a body, as 0 to 1 between two speeds.
#pragma once

#include "game/Game.h"

namespace engine {
class Animator;
class RigidBody;
} // namespace engine

namespace game {

class AnimationBlender final : public Component {
    DESCRIBED(AnimationBlender)

    Ref<RigidBody> targetRigidbody;
    std::vector<Ref<Animator>> targetAnimators;
    float minSpeed = 0, maxSpeed = 10;
    std::string blendParameter = "Blend";

private:
    void OnFrame() override;
};

} // namespace game
