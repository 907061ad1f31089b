// A zone that has only a bed, inside the band of an AudioTransitionCalculatorSphere.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

class AudioTransitionCalculatorSphere;

class AudioZoneTriggerSphere : public Component {
    DESCRIBED(AudioZoneTriggerSphere)

    void OnCreate() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

    Ref<SoundSource> audioSource;
    Ref<AudioTransitionCalculatorSphere> _AudioTransitionCalculator;
    bool isReverse = false; // the bed plays around the zone, and not in it
};

} // namespace game
