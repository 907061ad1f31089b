// The hiss of nitrous while it flows.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class NOSModule;

class NOSSoundComponent final : public SoundComponent {
    DESCRIBED(NOSSoundComponent)

    NOSSoundComponent();

    void VC_Update() override;

    const NOSModule* nosModule = nullptr; // its owner
};

} // namespace game
