/*
 * Sets the rate over distance to rodMax when a collider with the right tag enters, and back to 0
 * when one leaves. Both callbacks need a ParticleSystem on the same object, which Validate checks.
 */
#include "game/truck/particles/ParticleSystemController.h"

#include "engine/physics/Collider.h"
#include "engine/render/particles/ParticleSystem.h"
#include "engine/scene/Validation.h"

namespace game {

DESCRIBE(ParticleSystemController) {
    BASE(Component);
    FIELD(triggerTag);
    FIELD(rodMax);
}

void ParticleSystemController::OnTriggerEnter(Collider& other) {
    if (other.GetObject().Tag() != triggerTag)
        return;
    Get<ParticleSystem>()->rateOverDistance = rodMax;
    m_IsInTrigger = true;
}

void ParticleSystemController::OnTriggerExit(Collider& other) {
    // Clearing the flag as it is tested means an exit without a recorded entry leaves the rate
    // alone.
    if (other.GetObject().Tag() == triggerTag && std::exchange(m_IsInTrigger, false))
        Get<ParticleSystem>()->rateOverDistance = 0;
}

void ParticleSystemController::Validate(Validation& validation) {
    if (!Get<ParticleSystem>())
        validation.Error("there is no ParticleSystem on its object");
}

} // namespace game
