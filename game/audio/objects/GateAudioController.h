// The hinges of a gate.
#pragma once

#include "engine/sound/SoundSource.h"
#include "game/Game.h"

namespace game {

class GateAudioController : public Component {
    DESCRIBED(GateAudioController)

    void PlayGateOpening();
    void PlayGateClosing();

    Ref<SoundClip> gateOpening, gateClosing;
    Ref<SoundSource> audioSource;
};

} // namespace game
