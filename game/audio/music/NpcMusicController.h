// Keeps whether a passenger's own music may play: not while they lie beside the road.
#pragma once

#include "game/Game.h"

namespace game {

class Music;

class NpcMusicController : public Component {
    DESCRIBED(NpcMusicController)

    void SwitchToNextIndex();
    void StopNPCMusic() { isStopped = true; }

    Ref<Music> music;
    bool canPlay = true;

    bool isStopped = false;
};

} // namespace game
