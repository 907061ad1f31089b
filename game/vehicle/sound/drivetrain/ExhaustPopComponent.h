// A cough from the exhaust as the starter engages.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class ExhaustPopComponent : public SoundComponent {
    DESCRIBED(ExhaustPopComponent)

    ExhaustPopComponent();

    void StarterPop();

protected:
    void OnEnabled() override;
};

} // namespace game
