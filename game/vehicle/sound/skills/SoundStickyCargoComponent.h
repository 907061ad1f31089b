// The hum of the sticky cargo.
#pragma once

#include "game/vehicle/sound/skills/HumSoundComponent.h"

namespace game {

class SoundStickyCargoComponent : public HumSoundComponent {
    DESCRIBED(SoundStickyCargoComponent)

    void PlayStickyCargo() { StartHum(); }
    void StopStickyCargo() { EndHum(); }
};

} // namespace game
