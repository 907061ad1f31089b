/*
 * Describes the asset that holds the clips from which ImpactAudioController draws.
 */
#include "game/vehicle/sound/ImpactGeneralClips.h"

namespace game {

DESCRIBE(ImpactGeneralClips) {
    BASE(Asset);
    FIELD(impactClips);
}

} // namespace game
