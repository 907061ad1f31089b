// The ignition key.
#pragma once

#include "game/vehicle/sound/SoundComponent.h"

namespace game {

class KeysComponent : public SoundComponent {
    DESCRIBED(KeysComponent)

    KeysComponent();

    // Positions in the clip list, 0 and 1, which is why the constructor asks for two clips.
    enum ClipIndex { k_In, k_Out };

    void PlayKeysIn();
    void PlayKeysOut();

protected:
    void OnEnabled() override;
};

} // namespace game
