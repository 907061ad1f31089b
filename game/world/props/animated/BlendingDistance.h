// Gives an animator the nearness of a body as "Blend": 1 right here, 0 from a distance on.
#pragma once

#include "game/Game.h"

namespace engine {
class Animator;
class RigidBody;
} // namespace engine

namespace game {

class BlendingDistance final : public Component {
    DESCRIBED(BlendingDistance)

    Ref<Animator> animator;
    Ref<RigidBody> targetRigidbody;
    float maxDistance = 6;
    float blendDelay = 1; // in spite of its name, higher is quicker

private:
    void OnFrame() override;

    float currentBlendValue = 0;
};

} // namespace game
