// The hum of the sticky tyres.
#pragma once

#include "game/vehicle/sound/skills/HumSoundComponent.h"

namespace game {

class SoundStickyTiresComponent : public HumSoundComponent {
    DESCRIBED(SoundStickyTiresComponent)

    void PlayStickyTires() { StartHum(); }
    void StopStickyTires() { EndHum(); }
};

} // namespace game
