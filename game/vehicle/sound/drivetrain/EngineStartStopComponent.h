// The starter, the engine catching, and the engine stopping.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class EngineStartStopComponent : public SoundComponent {
    DESCRIBED(EngineStartStopComponent)

    EngineStartStopComponent();

    enum ClipIndex { k_StarterStart, k_StarterLoop, k_Catching, k_Stopping };

    void PlayStarter();
    void PlayStarting();
    void PlayStopping();
    void PlayStartOneShot(int index) { PlayOneShot(index, 1); }

    void VC_Update() override;

    bool isStarterPlaying = false;

protected:
    void OnEnabled() override;
};

} // namespace game
