// The hub of music and volumes. The hub itself doesn't exist yet.
#pragma once

#include "game/Game.h"

namespace game {

class AudioManager {
public:
    static void FadeOutMusic(float seconds) {}
    static void UpdateTransitionVolumes(float fraction) {}
    static void ClearMusicObject() {}

    static inline bool HoldMusicAutoPlay = false;
};

} // namespace game
