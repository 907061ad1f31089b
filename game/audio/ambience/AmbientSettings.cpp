/*
 * Names the settings of an ambience, and of the entries in its two clip lists, for the engine.
 */
#include "game/audio/ambience/AmbientSettings.h"

namespace game {

// Described without a BASE, as it is a plain struct that the lists hold by value.
DESCRIBE(AmbientSettings::ListWrapper) {
    FIELD(clip);
    FIELD(volume);
    FIELD(pitch);
    FIELD(spawn2d);
}

DESCRIBE(AmbientSettings) {
    BASE(Asset);
    FIELD(baseVolume);
    FIELD(ambientVolume);
    FIELD(ambientSpawnableVolume);
    FIELD(ambientClip);
    FIELD(ambient2dFallbackClip);
    FIELD(ambientSpawnableClips);
    FIELD(spawnRate);
    FIELD(spawnRateRandomization);
    FIELD(spawnDistance);
    FIELD(ambientSpawnableLoopClips);
    FIELD(spawnLoopableDistance);
}

} // namespace game
