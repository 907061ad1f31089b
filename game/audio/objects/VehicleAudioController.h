// Holds the sounds of a vehicle that is only scenery. It does nothing itself.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

class VehicleAudioController : public Component {
    DESCRIBED(VehicleAudioController)

    float baseVolume = 0.1f;
    SoundClips clips;
    Ref<SoundSource> source;
};

} // namespace game
