// Lets the particle system on its object emit over distance while a collider with some tag is in its trigger.
#pragma once

#include "game/Game.h"

namespace game {

class ParticleSystemController : public Component {
    DESCRIBED(ParticleSystemController)

    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;
    void Validate(Validation& validation) override;

    std::string triggerTag;
    float rodMax = 0; // particles a metre

private:
    bool m_IsInTrigger = false;
};

} // namespace game
