// The flutter of boost being let off.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class TurboFlutterComponent : public SoundComponent {
    DESCRIBED(TurboFlutterComponent)

    TurboFlutterComponent();

    void PlayFlutterSound(float wastegateBoost);

protected:
    void OnEnabled() override;
};

} // namespace game
