// Fades a bed in the half of its sphere that it faces, such as before a doorway. The volume beside it switches it.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

class TransitionTriggerVolumeHemisphere;

class AudioTransitionCalculatorHemisphere : public Component {
    DESCRIBED(AudioTransitionCalculatorHemisphere)

    void OnCreate() override;

    Ref<SoundSource> audioSource;
    bool isReverse = false; // the bed disappears towards the middle

private:
    void OnFrame() override;

    Ref<TransitionTriggerVolumeHemisphere> m_Volume;
    Vec3 transitionPosition;
    float transitionSphereRadius = 0;
    float baseVolume = 1; // that of the zone beside it
};

} // namespace game
