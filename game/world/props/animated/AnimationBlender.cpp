/*
 * Each frame places the body's speed between minSpeed and maxSpeed and writes that share to every
 * animator present. With the defaults, a speed of 2.5 gives 0.25.
 */
#include "game/world/props/animated/AnimationBlender.h"

#include "engine/animation/Animator.h"
#include "engine/physics/RigidBody.h"

namespace game {

DESCRIBE(AnimationBlender) {
    BASE(Component);
    FIELD(targetRigidbody);
    FIELD(targetAnimators);
    FIELD(minSpeed);
    FIELD(maxSpeed);
    FIELD(blendParameter);
}

void AnimationBlender::OnFrame() {
    if (!targetRigidbody)
        return;
    const float blend = InverseLerp(minSpeed, maxSpeed, Length(targetRigidbody->Velocity()));
    for (const Ref<Animator>& animator : targetAnimators)
        if (animator)
            animator->SetFloat(blendParameter, blend);
}

} // namespace game
