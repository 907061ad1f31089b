// What a passenger has to say about the driving. Not built yet: it is silent.
#pragma once

#include "game/Game.h"

namespace game {

class CargoNpcAudioController : public Component {
public:
    bool isEjected() const { return false; }
    void EjectedFromTrunk() {}
    void LandsInTrunk() {}
    void NpcStopMusic() {}
    void NpcPlayMusic() {}
    void PlayHurt(float volume) {}
};

} // namespace game
