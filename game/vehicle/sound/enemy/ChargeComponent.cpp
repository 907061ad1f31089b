/*
 * Plays the build-up and the horn of a charge; the horn marks the enemy as charging.
 */
#include "game/vehicle/sound/enemy/ChargeComponent.h"

namespace game {

DESCRIBE(ChargeComponent) {
    BASE(AttackSoundComponent);
    FIELD(chargeBuildupClip);
    FIELD(chargeClip);
    FIELD(chargeStopClip);
    FIELD(chargeCooldownClips);
    FIELD(chargeCooldownEndClips);
    STATE(isCharging);
}

void ChargeComponent::PlayChargeBuildup() {
    if (!chargeBuildupClip)
        return;
    SetVolume(baseVolume);
    PlayOnce(chargeBuildupClip, 0.8f);
}

void ChargeComponent::PlayChargeHorn() {
    // Without a source or a clip the flag stays down, and the random growls go on.
    if (!source || !chargeClip)
        return;
    isCharging = true;
    StartClip(chargeClip, 1.1f);
}

} // namespace game
