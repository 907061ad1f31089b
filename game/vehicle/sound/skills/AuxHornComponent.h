// A second source for the horn: it sounds the start, the end and the big horn while the horn's own holds the loop.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class AuxHornComponent : public SoundComponent {
    DESCRIBED(AuxHornComponent)

    AuxHornComponent();

    void PlayHornStart(Ref<SoundClip> clip) { PlayOnce(clip, 1); }
    void PlayHornEnd(Ref<SoundClip> clip) { PlayOnce(clip, 1); }
};

} // namespace game
