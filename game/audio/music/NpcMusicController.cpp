/*
 * Keeps a stopped flag beside a piece of music: StopNPCMusic raises it, and SwitchToNextIndex
 * lowers it only with music set and canPlay true.
 */
#include "game/audio/music/NpcMusicController.h"

#include "game/audio/music/Music.h"

namespace game {

DESCRIBE(NpcMusicController) {
    BASE(Component);
    FIELD(music);
    FIELD(canPlay);
    STATE(isStopped);
    OPERATION(SwitchToNextIndex);
    OPERATION(StopNPCMusic);
}

void NpcMusicController::SwitchToNextIndex() {
    if (music && canPlay)
        isStopped = false;
}

} // namespace game
