// An enemy truck's charge: build-up, horn and cooldown.
#pragma once

#include "game/vehicle/sound/enemy/AttackSoundComponent.h"

namespace game {

class ChargeComponent : public AttackSoundComponent {
    DESCRIBED(ChargeComponent)

    void PlayChargeBuildup();
    void PlayChargeHorn();
    void PlayChargeCooldown() { StartClip(PickRandom(chargeCooldownClips), 0.3f); }
    void PlayChargeCooldownEnd() { PlayOnce(PickRandom(chargeCooldownEndClips), 1.2f); }
    void FadeoutChargeComponent() { FadeClip(); }

    Ref<SoundClip> chargeBuildupClip, chargeClip, chargeStopClip;
    SoundClips chargeCooldownClips, chargeCooldownEndClips;

    bool isCharging = false; // from the horn until ChargeAuxComponent::AuxChargeEnd
};

} // namespace game
