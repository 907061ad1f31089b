/*
 * Switches the animator off on the first frame, waits a random time up to delay, switches it on
 * and then disables itself.
 */
#include "game/world/props/animated/RandomAnimatorStart.h"

#include "engine/animation/Animator.h"
#include "engine/core/Random.h"

namespace game {

DESCRIBE(RandomAnimatorStart) {
    BASE(Component);
    FIELD(animator);
    FIELD(delay);
}

void RandomAnimatorStart::OnFirstFrame() {
    if (animator)
        StartRoutine(StartLater());
}

Routine RandomAnimatorStart::StartLater() {
    animator->SetEnabled(false);
    const float wait = Random::Range(0.0f, delay);
    // Waits on the same clock that the animator runs on.
    if (animator->usesUnscaledTime)
        co_await UnscaledSeconds{wait};
    else
        co_await Seconds{wait};
    // It may have been destroyed meanwhile.
    if (animator)
        animator->SetEnabled(true);
    SetEnabled(false);
}

} // namespace game
