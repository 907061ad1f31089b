// Muffles the sound sources on its object.
#pragma once

#include "engine/scene/Component.h"

namespace engine {

class SoundLowPass : public Component {
    DESCRIBED(SoundLowPass)

    void OnEnable() override;

    float cutoff = 5000; // Hz
};

} // namespace engine
