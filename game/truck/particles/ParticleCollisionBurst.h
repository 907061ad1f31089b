// Emits a handful of particles at every collision of its object.
#pragma once

#include "game/Game.h"

namespace engine {
class ParticleSystem;
}

namespace game {

class ParticleCollisionBurst : public Component {
    DESCRIBED(ParticleCollisionBurst)

    void OnCollisionEnter(const Collision&) override;

    Ref<ParticleSystem> particleSystemToBurst;
    int burstAmount = 30;
};

} // namespace game
