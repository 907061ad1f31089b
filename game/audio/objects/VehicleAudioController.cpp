/*
 * Describes a volume, clips and a source, without any behaviour.
 */
#include "game/audio/objects/VehicleAudioController.h"

namespace game {

DESCRIBE(VehicleAudioController) {
    BASE(Component);
    FIELD(baseVolume);
    FIELD(clips);
    FIELD(source);
}

} // namespace game
