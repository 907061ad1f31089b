// Fades a bed between the sphere of an AudioZoneTriggerSphere and its own. The zone and the volume beside it switch it.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

class AudioTransitionCalculatorSphere : public Component {
    DESCRIBED(AudioTransitionCalculatorSphere)

    void OnCreate() override;

    Ref<SoundSource> audioSource;
    Ref<Object> audioZoneTrigger;
    bool isReverse = false; // the bed disappears towards the zone

private:
    void OnFrame() override;

    Vec3 transitionPosition;
    float transitionSphereRadius = 0, audioTriggerSphereRadius = 0;
};

} // namespace game
