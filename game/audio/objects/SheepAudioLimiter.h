// Notes which source belongs to which sheep. It does nothing itself.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

class SheepAudioLimiter : public Component {
    DESCRIBED(SheepAudioLimiter)

    Ref<SoundSource> audioSource;
    Ref<Component> sheepController;
};

} // namespace game
