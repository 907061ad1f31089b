// Tells an animator that the truck has come, and perhaps that it has gone.
#pragma once

#include "game/world/scripting/PackageTrigger.h"

namespace engine {
class Animator;
} // namespace engine

namespace game {

class TriggerAnimation final : public PackageTrigger {
    DESCRIBED(TriggerAnimation)

    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

    Ref<Animator> targetAnimator;
    bool useInteger = true; // sets "AnimState" on entry; otherwise flips "IsActive" on entry and on exit
    int animState = 0;

private:
    bool Counts(const Collider& other) const;
    void FlipIsActive() const;

    bool m_WasActivated = false;
};

} // namespace game
