// Holds one layer of the train's engine. It does nothing itself.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

class ZombieTrainEngineLayerComponent : public Component {
    DESCRIBED(ZombieTrainEngineLayerComponent)

    Ref<SoundClip> clip;
};

} // namespace game
