// Smoke from the exhaust while the engine runs: darker with its load, faster and larger with its speed.
#pragma once

#include "engine/render/particles/Ranges.h"
#include "game/vehicle/effects/Effect.h"

namespace engine {
class ParticleSystem;
}

namespace game {

class ExhaustSmoke : public Effect {
    DESCRIBED(ExhaustSmoke)

    void VC_Update() override;
    bool VC_Enable(bool calledByParent) override;
    bool VC_Disable(bool calledByParent) override;

    float sootIntensity = 0.4f;
    // What exceeds 1 is added to the start speed and size at the rev limiter.
    float maxSpeedMultiplier = 1.4f, maxSizeMultiplier = 1.2f;
    Color normalColor{0.6f, 0.6f, 0.6f, 0.3f};
    Color sootColor{0.1f, 0.1f, 0.8f, 1};
    std::vector<Ref<ParticleSystem>> particleSystems; // without any, this component stays off

protected:
    void VC_Initialize() override;

private:
    void FollowEngine(ParticleSystem& smoke) const;

    FloatRange _initStartSpeed, _initStartSize; // as the first system was authored
};

} // namespace game
