// Switches the AudioTransitionCalculatorHemisphere beside it, and starts and stops the bed on the outer side.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

class TransitionTriggerVolumeHemisphere : public Component {
    DESCRIBED(TransitionTriggerVolumeHemisphere)

    bool IsOutsideZone() const;

    void OnCreate() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

    bool isActive = false; // the bed has been heard

private:
    Ref<SoundSource> audioSource;
    Vec3 transitionPosition;
};

} // namespace game
