// Switches the AudioTransitionCalculatorSphere beside it, and starts and stops the bed at the outer edge.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

class TransitionTriggerVolumeSphere : public Component {
    DESCRIBED(TransitionTriggerVolumeSphere)

    bool IsInsideTrigger() const; // the zone's

    void OnCreate() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

    Ref<SoundSource> audioSource; // none: the first beside it
    Ref<Object> audioZoneTrigger;
    bool isReverse = false; // the bed plays outside

private:
    Vec3 transitionPosition;
};

} // namespace game
