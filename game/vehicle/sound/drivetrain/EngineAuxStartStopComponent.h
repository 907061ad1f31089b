// The starter engaging, and running down when the attempt is given up.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class EngineAuxStartStopComponent : public SoundComponent {
    DESCRIBED(EngineAuxStartStopComponent)

    EngineAuxStartStopComponent();

    enum ClipIndex { k_Starter, k_FailedStart };

    void SetStarterGate();

    void VC_Update() override;

    bool isStarterPlaying = false;

protected:
    void OnEnabled() override;
};

} // namespace game
