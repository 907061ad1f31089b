/*
 * Drives an animator from a vehicle's entry and exit. A flag set on an accepted entry holds off
 * further entries until an exit clears it, so flips come in pairs.
 */
#include "game/world/scripting/TriggerAnimation.h"

#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "game/audio/objects/DeathfogAudioController.h"

namespace game {

DESCRIBE(TriggerAnimation) {
    BASE(PackageTrigger);
    FIELD(targetAnimator);
    FIELD(useInteger);
    FIELD(animState);
    STATE(m_WasActivated);
}

void TriggerAnimation::OnTriggerEnter(Collider& other) {
    if (!Counts(other) || m_WasActivated || !PackageConditionsHold())
        return;
    m_WasActivated = true;
    if (useInteger)
        return targetAnimator->SetInteger("AnimState", animState);
    FlipIsActive();
    if (const auto sound = Get<DeathfogAudioController>(); sound && IsKillerForest)
        sound->PlayDeathfogExpansion();
}

void TriggerAnimation::OnTriggerExit(Collider& other) {
    // Cargo isn't asked about again, so the flip is undone even if the package has gone meanwhile.
    // In integer mode the exit only rearms the trigger.
    if (Counts(other) && std::exchange(m_WasActivated, false) && !useInteger)
        FlipIsActive();
}

bool TriggerAnimation::Counts(const Collider& other) const {
    // The animator is checked here for both handlers, which then use it without a test.
    return targetAnimator && other.GetObject().Tag() == "Vehicle";
}

void TriggerAnimation::FlipIsActive() const {
    targetAnimator->SetBool("IsActive", targetAnimator->Parameter("IsActive") == 0);
}

} // namespace game
