// Turns an object's local height, such as that of a sprung part, into a particle system's rate over distance.
#pragma once

#include "game/Game.h"

namespace engine {
class ParticleSystem;
}

namespace game {

class ParticleLinearInterForPosition : public Component {
    DESCRIBED(ParticleLinearInterForPosition)

    void OnFirstFrame() override;
    void OnLateFrame() override;

    Ref<ParticleSystem> targetParticleSystem;
    Ref<Object> targetObject;
    float minY = -0.12f, maxY = -0.04f;
    float minRateOverDistance = 0, maxRateOverDistance = 10;
};

} // namespace game
