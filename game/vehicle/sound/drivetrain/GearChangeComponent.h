// The clunk of a gear going in.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class GearChangeComponent : public SoundComponent {
    DESCRIBED(GearChangeComponent)

    GearChangeComponent();

    void PlayShiftSound();

protected:
    void OnEnabled() override;
};

} // namespace game
