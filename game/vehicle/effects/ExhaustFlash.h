// Flames at the exhaust for a moment: now and then at the rev limiter, and whenever asked.
#pragma once

#include "engine/scene/WiredEvent.h"
#include "game/vehicle/effects/Effect.h"

namespace engine {
class Light;
class MeshRenderer;
class Texture;
} // namespace engine

namespace game {

class ExhaustFlash : public Effect {
    DESCRIBED(ExhaustFlash)

    void Flash(bool triggerEvent = true);
    void FlashWithChance(bool triggerEvent, float chance);

    bool VC_Enable(bool calledByParent) override;
    bool VC_Disable(bool calledByParent) override;
    void VC_SetDefaults() override;

    std::vector<Ref<Light>> flashLights;
    float flashChance = 0.2f;                // each time the engine meets its rev limiter
    float flashDuration = 0.05f;             // s, on average
    std::vector<Ref<Texture>> flashTextures; // each flame draws one for each flash
    std::vector<Ref<MeshRenderer>> meshRenderers;

    WiredEvent<> onFlash;

private:
    void OnRevLimiter() { FlashWithChance(true, flashChance); }
    Routine FlashCoroutine(bool triggerEvent);
    void Show(bool isShown) const;
};

} // namespace game
