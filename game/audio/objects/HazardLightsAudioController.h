// The tick of a warning light, heard while the truck is near.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

class Aux3dAmbientTrigger;

class HazardLightsAudioController : public Component {
    DESCRIBED(HazardLightsAudioController)

    void PlayHazardLight();
    void DisableSource();

    Ref<SoundSource> source; // with the clip
    Ref<Aux3dAmbientTrigger> trigger;
};

} // namespace game
