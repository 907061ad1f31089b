// Beside the calculator of a box band: starts and stops the bed at the band's outer end.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

class TransitionTriggerVolume : public Component {
    DESCRIBED(TransitionTriggerVolume)

    bool IsNearCenter() const;

    void OnCreate() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

private:
    Ref<SoundSource> audioSource; // the first beside its parent
    Vec3 transitionPosition;      // its parent's
};

} // namespace game
