/*
 * Describes the two fields of a named sound's record.
 */
#include "game/foundation/kinds/AudioClipsWithVolume.h"

#include "engine/sound/SoundClip.h"

namespace game {

DESCRIBE(AudioClipsWithVolume) {
    FIELD(Volume);
    FIELD(Clips);
}

} // namespace game
