/*
 * Emits burstAmount particles whenever a collision begins, whatever its force or partner; with no
 * system assigned, collisions do nothing.
 */
#include "game/truck/particles/ParticleCollisionBurst.h"

#include "engine/render/particles/ParticleSystem.h"

namespace game {

DESCRIBE(ParticleCollisionBurst) {
    BASE(Component);
    FIELD(particleSystemToBurst);
    FIELD(burstAmount);
}

void ParticleCollisionBurst::OnCollisionEnter(const Collision&) {
    if (particleSystemToBurst)
        particleSystemToBurst->Emit(burstAmount);
}

} // namespace game
