/*
 * Each frame moves the blend value part of the way towards the body's nearness, so it trails
 * behind sudden changes. With a maxDistance of 6, a body 3 away has a target of 0.5.
 */
#include "game/world/props/animated/BlendingDistance.h"

#include "engine/animation/Animator.h"
#include "engine/physics/RigidBody.h"

namespace game {

DESCRIBE(BlendingDistance) {
    BASE(Component);
    FIELD(animator);
    FIELD(targetRigidbody);
    FIELD(maxDistance);
    FIELD(blendDelay);
    STATE(currentBlendValue);
}

void BlendingDistance::OnFrame() {
    if (!animator || !targetRigidbody)
        return Log::Warning("Animator or target Rigidbody is not assigned.");
    const float distance = Distance(GetObject().Position(), targetRigidbody->Position());
    // Beyond the distance the value falls back at double rate.
    const float rate = distance <= maxDistance ? blendDelay : 2 * blendDelay;
    currentBlendValue = Lerp(currentBlendValue, InverseLerp(maxDistance, 0, distance), rate * Clock::FrameTime());
    animator->SetFloat("Blend", currentBlendValue);
}

} // namespace game
