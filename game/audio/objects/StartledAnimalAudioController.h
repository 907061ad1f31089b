// An animal that makes a noise now and then, and another when it flees. It is heard while anything is in its trigger.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/foundation/kinds/AudioClipsWithVolume.h"

namespace game {

class Aux3dAmbientTrigger;

class StartledAnimalAudioController : public Component {
    DESCRIBED(StartledAnimalAudioController)

    void PlayMovement();
    void StopMovement();
    void PlayNoise();
    bool IsPlayingMovement() const { return isPlayingMovement; }

    void OnCreate() override;
    void OnTriggerEnter(Collider&) override { Switch(true); }
    void OnTriggerExit(Collider&) override { Switch(false); }

    Ref<SoundSource> audioSource;
    AudioClipsWithVolume movements, startledNoise, noises;
    float minimalSecondsBetweenNoise = 5;

    bool isMoving = false; // the animal says so

private:
    void Switch(bool isOn);
    void OnLateFrame() override;
    bool CanPlay(const AudioClipsWithVolume& sound) const;
    void PlaySound(const AudioClipsWithVolume& sound);
    Routine AudioEnd();

    Ref<Aux3dAmbientTrigger> aux3dAmbientTrigger;
    float accumulatedTime = 0, randomTimeToNoise = 0;
    bool isPlayingMovement = false, isMakingNoise = false;
};

} // namespace game
