/*
 * Holds the list of enabled listeners that all listeners share.
 */
#include "engine/sound/SoundListener.h"

namespace engine {

DESCRIBE(SoundListener) {
    BASE(Component);
}

std::vector<const SoundListener*> SoundListener::s_Enabled;

} // namespace engine
