// The sounds that things make when a vehicle hits them.
#pragma once

#include "engine/sound/SoundClip.h"
#include "game/Game.h"

namespace game {

class ImpactGeneralClips : public Asset {
    DESCRIBED(ImpactGeneralClips)

    SoundClips impactClips;
};

} // namespace game
