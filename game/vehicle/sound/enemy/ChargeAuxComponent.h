// The roar that replaces an enemy's engine while it charges (clip 0), its stalling, and its driver's cries.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class ChargeAuxComponent : public SoundComponent {
    DESCRIBED(ChargeAuxComponent)

    ChargeAuxComponent();

    void PlayAuxCharge(); // mutes the engine group until AuxChargeEnd
    void StopAuxCharge();
    void AuxChargeEnd();
    void PlayEngineStalling();
    void StopEngineStalling();

    // The cries sound on the horn's source, so that they leave the roar alone.
    void PlayLaughter();
    void PlayHurt() { isHurting |= Cry(PickRandom(hurtingClips)); }
    void PlayDisabled() { isDisabled |= Cry(PickRandom(disabledClips)); }
    void SwitchGate() override { isLaughing = !isLaughing; }

    SoundClips laughterClips, hurtingClips, disabledClips;
    Ref<SoundClip> chargeEngineStallingClip;

    float engineVolume = 0; // dB, from before the muting
    bool isLaughing = false;
    bool isHurting = false, isDisabled = false; // the enemy's logic clears these

protected:
    void OnDisabled() override;

private:
    bool Cry(Ref<SoundClip> clip);
    void RestoreEngine();

    bool _mutesEngine = false;
    RoutineHandle _laugh;
};

} // namespace game
