/*
 * Each late frame maps the target's local y linearly to a rate: with the defaults, -0.08 lies
 * halfway between -0.12 and -0.04 and gives 5.
 */
#include "game/truck/particles/ParticleLinearInterForPosition.h"

#include "engine/render/particles/ParticleSystem.h"

namespace game {

DESCRIBE(ParticleLinearInterForPosition) {
    BASE(Component);
    FIELD(targetParticleSystem);
    FIELD(targetObject);
    FIELD(minY);
    FIELD(maxY);
    FIELD(minRateOverDistance);
    FIELD(maxRateOverDistance);
}

// A missing reference is logged once here; OnLateFrame then skips its work silently.
void ParticleLinearInterForPosition::OnFirstFrame() {
    if (!targetParticleSystem)
        Log::Error("Particle system is not assigned.");
    else if (!targetObject)
        Log::Error("Target object is not assigned.");
}

void ParticleLinearInterForPosition::OnLateFrame() {
    if (targetParticleSystem && targetObject)
        targetParticleSystem->rateOverDistance =
            Lerp(minRateOverDistance, maxRateOverDistance, InverseLerp(minY, maxY, targetObject->LocalPosition().y));
}

} // namespace game
