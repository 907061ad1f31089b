/*
 * Copies one set of distance-fading values onto a sound source; SoundComponent applies it last
 * when setting up its own source.
 */
#include "game/vehicle/sound/CustomSoundAttenuation.h"

namespace game {

DESCRIBE(CustomSoundAttenuation) {
    BASE(Component);
    FIELD(Rolloff);
    FIELD(MinDistance);
    FIELD(MaxDistance);
}

void CustomSoundAttenuation::ApplyTo(SoundSource& source) const {
    source.rolloff = Rolloff;
    source.minDistance = MinDistance;
    source.maxDistance = MaxDistance;
}

} // namespace game
